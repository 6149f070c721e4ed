// The first byte of each message between the game and the relay, and what follows it.
#pragma once

#include <cstddef>

// The game and the relay must use the same version: increase it with every change below.
inline constexpr int RelayVersion = 1;
inline constexpr int DefaultRelayPort = 28015;
inline constexpr size_t MaxMessageSize = 32 * 1024;  // senders of longer ones are cut off

enum class ToRelay {
    Hello,               // relay version, user id, game version, region
    Ping,                // any number
    JoinRandom,          // maximum players, expected properties
    JoinRoom,            // name
    CreateRoom,          // name, maximum players, open, visible, user ids published,
                         // room properties, count and names of those that random joins filter by
    Leave,               // nothing
    SetAccess,           // open, visible
    SetMaster,           // actor
    RoomProperties,      // changed ones
    PlayerProperties,    // changed ones
    Event,               // code, receivers, caching, cache key, content
    RemoveCachedEvents,  // cache key
    Observed,            // content
    Count
};

enum class ToClient {
    Welcome,         // region, server's time
    Pong,            // the ping's number, server's time
    Joined,          // created, room name, maximum players, open, visible, room properties, master,
                     // own actor, count and players: actor, user id, properties
    JoinFailed,      // the failed request (JoinRandom, JoinRoom, CreateRoom), reason
    Left,            // nothing
    PlayerEntered,   // actor, user id, properties
    PlayerLeft,      // actor, new master
    MasterSwitched,  // actor
    Access,          // open, visible
    RoomProperties,  // changed ones
    PlayerProperties,  // actor, changed ones
    Event,             // code, sender, whether it was the master, content
    Observed,          // sender, content
    Count
};

enum class JoinFailure { NoMatch = 1, NoSuchRoom, RoomClosed, RoomFull, NameTaken };
