#pragma once

#include <string>

// Whose device this is, as far as it tells.
class DeviceIdentity {
 public:
  virtual ~DeviceIdentity() = default;

  virtual std::string Language() const = 0;  // ISO 639, "vi"; empty when unknown
  virtual std::string Region() const = 0;    // ISO 3166, "VN"; empty when unknown
  // The same at every start, another one on every device.
  virtual std::string Id() const = 0;
};

// For a device without an id: 128 random bits in hexadecimal, which nobody else has or guesses.
std::string MadeUpId();
