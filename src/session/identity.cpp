#include "session/identity.h"

#include <optional>

#include "data/player_settings.h"
#include "platform/device/device.h"

namespace identity {
namespace {

constexpr const char* kAccountSession = "AccountSession";
const Saved<std::string> account_id("AccountId", "");
std::optional<std::string> unsaved_session;  // what a full disk didn't take serves this run

}  // namespace

std::string Version() {
  const auto& product = ClientSettings::Instance().ProductInfo;
  return fmt::format("{}.{}.{}", product.VerMajor, product.VerMinor, product.VerBuild);
}

std::string AccountSession() {
  return unsaved_session ? *unsaved_session : Device::Instance().secrets->Get(kAccountSession);
}
void SetAccountSession(const std::string& token) {
  unsaved_session.reset();
  if (!Device::Instance().secrets->Set(kAccountSession, token)) unsaved_session = token;
}
std::string MasterAccountId() {
  return account_id;
}
void SetMasterAccountId(const std::string& id) {
  account_id = id;
}

}  // namespace identity
