/*
 * Tells who signs in with which build: the session token is kept in the device's secrets, the
 * account id in a saved setting, and the setters write where the getters read.
 */
#include "session/identity.h"

#include "data/player_settings.h"
#include "platform/device/device.h"

namespace identity {
namespace {

constexpr const char* kAccountSession = "AccountSession";
const Saved<std::string> account_id("AccountId", "");

}  // namespace

std::string Version() {
  const auto& product = ClientSettings::Instance().ProductInfo;
  // The parts 2, 5 and 1 give "2.5.1".
  return fmt::format("{}.{}.{}", product.VerMajor, product.VerMinor, product.VerBuild);
}

std::string AccountSession() {
  return Device::Instance().secrets->Get(kAccountSession);
}
void SetAccountSession(const std::string& token) {
  Device::Instance().secrets->Set(kAccountSession, token);
}
std::string MasterAccountId() {
  return account_id;
}
void SetMasterAccountId(const std::string& id) {
  account_id = id;
}

}  // namespace identity
