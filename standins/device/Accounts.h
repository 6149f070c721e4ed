// Networks on which people have accounts. None is asked here: whoever sits at this machine has one
// on each.
#pragma once

#include <string>

class Accounts {
public:
    // Gives the access token that stands for him; it is good until the game ends.
    static std::string SignIn(const std::string& network);
    static void SignOut(const std::string& network);
    static bool IsSignedIn(const std::string& network);  // also from an earlier game

    static std::string UserName();
    static std::string IdOn(const std::string& network);
    // What a backend asks the network: whose token it is. "" for a wrong one.
    static std::string OwnerOf(const std::string& accessToken);
};
