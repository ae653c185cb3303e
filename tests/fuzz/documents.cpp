// Any document of a web server, and any file that is published: lists, pictures, movements,
// templates. The first byte says which.

#include "data/player_settings.h"
#include "platform/anim/motions.h"
#include "platform/core/log.h"
#include "platform/device/device.h"
#include "platform/draw/context.h"
#include "platform/draw/image.h"
#include "platform/json/json.h"

extern "C" int LLVMFuzzerInitialize(int*, char***) {
  Device::Use(Device::InMemory());
  draw::OpenNullContext();
  logging::SetEnabled("Settings", false);
  return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  if (size == 0) return 0;
  const std::string_view file(reinterpret_cast<const char*>(data) + 1, size - 1);
  try {
    switch (data[0] % 5) {
      case 0: {
        const std::string once = json::Write(json::Parse(file));
        if (json::Write(json::Parse(once)) != once) __builtin_trap();
        break;
      }
      case 1:
        PlayerSettings::ParseRemoteServerList(file);
        break;
      case 2:
        draw::ReadPng(file);
        break;
      case 3: {
        std::vector<view::Problem> problems;
        for (const anim::Clip& clip : anim::ReadMotions(file, "", problems).clips) {
          for (const anim::Curve& curve : clip.curves) curve.At(clip.length / 2);
        }
        break;
      }
      case 4: {
        std::vector<view::Problem> problems;
        view::Read(file, "", problems);
        break;
      }
    }
  } catch (const std::exception&) {  // which is how they say that it is none
  }
  return 0;
}
