#pragma once

#include <string>

// The device's own browser.
class Browser {
 public:
  virtual ~Browser() = default;

  // Only http and https addresses; false when it isn't one or nothing could open it.
  bool Open(const std::string& address);

 protected:
  virtual bool Show(const std::string& address) = 0;
};

class Clipboard {
 public:
  virtual ~Clipboard() = default;
  virtual std::string GetText() const = 0;
  virtual void SetText(const std::string& text) = 0;
};
