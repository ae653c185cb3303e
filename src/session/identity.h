#pragma once

#include <cstdint>
#include <string>

// Who signs in from which device, as the servers are told. The account's token lies in the
// protected store.
namespace identity {

std::string Version();  // "1.0.0"

std::string AccountSession();
void SetAccountSession(const std::string& token);
std::string MasterAccountId();
void SetMasterAccountId(const std::string& id);

}  // namespace identity
