/*
 * Opens and closes an OpenGL ES 3 context that has no window, for the tests that draw. The display
 * is opened once and kept for the process, while RestoreContext makes a new context and
 * LoseContext destroys it.
 */
#include "platform/draw/offscreen.h"

#include <EGL/egl.h>
#include <EGL/eglext.h>

#include "platform/draw/context.h"

namespace {

EGLDisplay display = EGL_NO_DISPLAY;
EGLContext context = EGL_NO_CONTEXT;

void MakeContext() {
  if (display == EGL_NO_DISPLAY) {
    const auto open = reinterpret_cast<PFNEGLGETPLATFORMDISPLAYEXTPROC>(
        eglGetProcAddress("eglGetPlatformDisplayEXT"));
    display = open ? open(EGL_PLATFORM_SURFACELESS_MESA, nullptr, nullptr)
                   : eglGetDisplay(EGL_DEFAULT_DISPLAY);
    eglInitialize(display, nullptr, nullptr);
    eglBindAPI(EGL_OPENGL_ES_API);
  }
  // Without EGL_SURFACE_TYPE, EGL looks for configs that can draw to windows, which a display
  // without windows may lack.
  const EGLint wanted[] = {EGL_SURFACE_TYPE, EGL_PBUFFER_BIT, EGL_RENDERABLE_TYPE,
                           EGL_OPENGL_ES3_BIT, EGL_NONE};
  EGLConfig config = nullptr;
  EGLint count = 0;
  eglChooseConfig(display, wanted, &config, 1, &count);
  const EGLint version[] = {EGL_CONTEXT_CLIENT_VERSION, 3, EGL_NONE};
  context = eglCreateContext(display, config, EGL_NO_CONTEXT, version);
  ASSERT_TRUE(eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, context))
      << "no OpenGL ES 3 on this machine";
}

}  // namespace

Offscreen::Offscreen() {
  RestoreContext();
}
Offscreen::~Offscreen() {
  // Pending draws and the screen texture need a context that is still current. Members are
  // destroyed after this body, so the texture is let go here, before LoseContext.
  canvas_.Flush();
  screen_ = nullptr;
  LoseContext();
}

void Offscreen::RestoreContext() {
  MakeContext();
  draw::OpenContext();
}

void Offscreen::LoseContext() {
  draw::CloseContext();
  eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
  eglDestroyContext(display, context);
}
