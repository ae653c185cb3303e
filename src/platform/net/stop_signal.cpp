/*
 * Wakes waiting threads through an eventfd that poll can watch, beside a flag that tells them why
 * they woke.
 */
#include "platform/net/stop_signal.h"

#include <poll.h>
#include <sys/eventfd.h>
#include <unistd.h>

#include <cerrno>
#include <system_error>

namespace net {

StopSignal::StopSignal() : descriptor_(eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK)) {
  if (descriptor_ < 0) throw std::system_error(errno, std::generic_category());
}

StopSignal::~StopSignal() {
  close(descriptor_);
}

void StopSignal::Raise() {
  // The flag comes first, so that whoever the descriptor wakes finds it set.
  if (!raised_.exchange(true)) eventfd_write(descriptor_, 1);
}

bool StopSignal::Pause(double seconds) const {
  pollfd stop{descriptor_, POLLIN, 0};
  poll(&stop, 1, static_cast<int>(seconds * 1000));
  return !IsRaised();
}

}  // namespace net
