// EGL unloads its driver at the end, and the leak checker can't tell any more whose memory that
// was. In test programs every module stays.
extern "C" int dlclose(void*) {
  return 0;
}
