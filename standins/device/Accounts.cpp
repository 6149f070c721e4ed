#include "standins/device/Accounts.h"

#include <cstdlib>
#include <map>

#include "engine/Crypto.h"
#include "engine/Preferences.h"
#include "engine/StartOver.h"

static std::map<std::string, std::string> owners;  // by token; never saved
static const bool startsOver = AtStartOver([] { owners.clear(); });

static std::string SignedInKey(const std::string& network) {
    return "SignedInTo" + network;
}

std::string Accounts::SignIn(const std::string& network) {
    Preferences::SetInt(SignedInKey(network), 1);
    std::string token = ToBase64(RandomBytes(32));
    owners[token] = AccountId(network);
    return token;
}

void Accounts::SignOut(const std::string& network) {
    Preferences::Remove(SignedInKey(network));
    std::erase_if(owners, [&](auto& entry) { return entry.second == AccountId(network); });
}

bool Accounts::IsSignedIn(const std::string& network) {
    return Preferences::GetInt(SignedInKey(network)) != 0;
}

std::string Accounts::UserName() {
    const char* name = std::getenv("USER");
    return name && *name ? name : "player";
}

std::string Accounts::AccountId(const std::string& network) {
    return network + ":" + UserName();
}

std::string Accounts::OwnerOf(const std::string& accessToken) {
    auto owner = owners.find(accessToken);
    return owner != owners.end() ? owner->second : "";
}
