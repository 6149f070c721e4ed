// Accounts on social networks. No network is contacted: the user of this machine is assumed to have
// an account on each.
#pragma once

#include <string>

class Accounts {
public:
    // Returns an access token for the user, valid until the game ends.
    static std::string SignIn(const std::string& network);
    static void SignOut(const std::string& network);
    static bool IsSignedIn(const std::string& network);  // remembered across sessions

    static std::string UserName();
    static std::string AccountId(const std::string& network);
    // Returns the owner of a token, as a backend would ask the network; "" if it is invalid.
    static std::string OwnerOf(const std::string& accessToken);
};
