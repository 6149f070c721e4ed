#include "standins/relay/Relay.h"

#include <algorithm>

#include "engine/Text.h"

static constexpr int MaxRoomPlayers = 16;              // in one room
static constexpr size_t MaxPropertyBytes = 4 * 1024;   // of a room or player
static constexpr size_t MaxCachedBytes = 1024 * 1024;  // of a room
static const std::string ServiceRegion = "eu";         // for clients that don't ask for one

static ByteWriter Begin(ToClient kind) {
    return ByteWriter().Byte(int(kind));
}

void Relay::Open(int client) {
    clients[client].number = client;
    clients[client].idleOrder = ++lastIdleOrder;
}

void Relay::Close(int client) {
    auto found = clients.find(client);
    if (found == clients.end()) return;
    Leave(found->second);
    clients.erase(found);
}

void Relay::CutOffIdlest(const std::vector<int>& among) {
    const Client* idlest = nullptr;
    for (int number : among) {
        auto found = clients.find(number);
        if (found == clients.end()) continue;
        if (const auto& room = found->second.room; room && room->players.size() > 1) continue;
        if (!idlest || found->second.idleOrder < idlest->idleOrder) idlest = &found->second;
    }
    if (!idlest) return;
    int number = idlest->number;
    Close(number);
    network.CutOff(number);
}

void Relay::Receive(int number, std::string_view message, int serverTime) {
    auto found = clients.find(number);
    if (found == clients.end()) return;
    try {
        if (message.size() > MaxMessageSize) throw BadMessage("a message is too long");
        ByteReader reader(message);
        time = serverTime;
        CountMessage(found->second);
        Execute(found->second, reader);
        reader.ExpectEnd();
    } catch (const BadMessage&) {
        Close(number);
        network.CutOff(number);
    }
}

void Relay::CountMessage(Client& client) {
    uint32_t passed = uint32_t(time) - std::exchange(client.lastMessageTime, uint32_t(time));
    client.allowance += int(std::min(passed, uint32_t(MaxMessageBurst)));
    client.allowance = std::min(client.allowance, MaxMessageBurst) - 1;
    if (client.allowance < 0) throw BadMessage("too many messages in a short time");
}

void Relay::Execute(Client& client, ByteReader& message) {
    static constexpr void (Relay::*handlers[])(Client&, ByteReader&) = {
        &Relay::Greet,
        &Relay::AnswerPing,
        &Relay::JoinRandom,
        &Relay::JoinByName,
        &Relay::Create,
        &Relay::HandleLeave,
        &Relay::SetAccess,
        &Relay::SetMaster,
        &Relay::UpdateRoomProperties,
        &Relay::UpdatePlayerProperties,
        &Relay::ForwardEvent,
        &Relay::Uncache,
        &Relay::ForwardObserved};
    static_assert(std::size(handlers) == size_t(ToRelay::Count));
    size_t kind = message.Byte();
    if (kind >= std::size(handlers)) throw BadMessage("an unknown kind of message");
    if (client.lobby.empty() && kind != size_t(ToRelay::Hello))
        throw BadMessage("a message before the greeting");
    (this->*handlers[kind])(client, message);
}

void Relay::Greet(Client& client, ByteReader& message) {
    if (message.Int() != RelayVersion) throw BadMessage("a different protocol version");
    std::string userId = message.Text(), version = message.Text(), region = message.Text();
    if (client.room) return;
    client.userId = userId;
    if (region.empty()) region = ServiceRegion;
    client.lobby = version + "\n" + region;
    Send(client, Begin(ToClient::Welcome).Text(region).Int(time));
}

void Relay::AnswerPing(Client& client, ByteReader& message) {
    ByteWriter pong = Begin(ToClient::Pong).Int(message.Int()).Int(time);
    network.Send(client.number, pong.bytes, false);
}

void Relay::Refuse(const Client& client, ToRelay request, JoinFailure reason) {
    Send(client, Begin(ToClient::JoinFailed).Byte(int(request)).Byte(int(reason)));
}

std::shared_ptr<Relay::Room> Relay::FindRoom(const std::string& lobby, int maxPlayers,
                                             const RealtimeProperties& expected) const {
    for (const auto& [name, room] : rooms) {
        if (room->lobby != lobby || !room->isOpen || !room->isVisible) continue;
        if (room->maxPlayers != maxPlayers || int(room->players.size()) >= maxPlayers) continue;
        bool fits = std::all_of(expected.begin(), expected.end(), [&, &room = room](auto& wanted) {
            auto found = room->properties.find(wanted.first);
            return room->filterable.contains(wanted.first) && found != room->properties.end() &&
                   ByteWriter().Typed(found->second).bytes ==
                       ByteWriter().Typed(wanted.second).bytes;
        });
        if (fits) return room;
    }
    return nullptr;
}

void Relay::JoinRandom(Client& client, ByteReader& message) {
    int maxPlayers = message.Byte();
    RealtimeProperties expected = message.Properties();
    if (client.room) return;
    if (std::shared_ptr<Room> room = FindRoom(client.lobby, maxPlayers, expected))
        return Enter(client, room, false);
    Refuse(client, ToRelay::JoinRandom, JoinFailure::NoMatch);
}

void Relay::JoinByName(Client& client, ByteReader& message) {
    std::string name = message.Text();
    if (client.room) return;
    auto found = rooms.find(client.lobby + "\n" + name);
    if (found == rooms.end()) return Refuse(client, ToRelay::JoinRoom, JoinFailure::NoSuchRoom);
    const std::shared_ptr<Room>& room = found->second;
    if (!room->isOpen) return Refuse(client, ToRelay::JoinRoom, JoinFailure::RoomClosed);
    if (int(room->players.size()) >= room->maxPlayers)
        return Refuse(client, ToRelay::JoinRoom, JoinFailure::RoomFull);
    Enter(client, room, false);
}

void Relay::Create(Client& client, ByteReader& message) {
    auto room = std::make_shared<Room>();
    room->name = message.Text();
    room->maxPlayers = message.Byte();
    if (room->maxPlayers < 1 || room->maxPlayers > MaxRoomPlayers)
        throw BadMessage("an invalid room size");
    room->isOpen = message.Bool();
    room->isVisible = message.Bool();
    room->hasPublicIds = message.Bool();
    Change(room->properties, message.Properties());
    for (int count = message.Byte(); count > 0; --count) room->filterable.insert(message.Text());
    if (client.room) return;
    // If two players search at the same moment, neither finds a room and both create one. The
    // second then joins the first one's room, or each would wait alone.
    if (room->name.empty() && room->isOpen && room->isVisible) {
        RealtimeProperties filter = room->properties;
        std::erase_if(filter, [&](auto& item) { return !room->filterable.contains(item.first); });
        if (std::shared_ptr<Room> match = FindRoom(client.lobby, room->maxPlayers, filter))
            return Enter(client, match, false);
    }
    room->lobby = client.lobby;
    if (room->name.empty()) room->name = Text("Room ", ++roomsMade);
    if (!rooms.emplace(room->lobby + "\n" + room->name, room).second)
        return Refuse(client, ToRelay::CreateRoom, JoinFailure::NameTaken);
    Enter(client, room, true);
}

void Relay::WritePlayer(ByteWriter& message, const Room& room, const Client& player) {
    message.Int(player.actor)
        .Text(room.hasPublicIds ? player.userId : "")
        .Properties(player.properties);
}

void Relay::Enter(Client& client, const std::shared_ptr<Room>& entered, bool isNew) {
    Room& room = *entered;
    client.room = entered;
    client.properties.clear();
    client.actor = ++room.lastActor;
    if (isNew) room.master = client.actor;

    ByteWriter news = Begin(ToClient::PlayerEntered);
    WritePlayer(news, room, client);
    Broadcast(room, news);
    room.players.push_back(&client);

    ByteWriter welcome = Begin(ToClient::Joined).Bool(isNew).Text(room.name).Byte(room.maxPlayers);
    welcome.Bool(room.isOpen).Bool(room.isVisible).Properties(room.properties);
    welcome.Int(room.master).Int(client.actor).Byte(room.players.size());
    for (const Client* player : room.players) WritePlayer(welcome, room, *player);
    Send(client, welcome);
    for (const CachedEvent& event : room.cache) network.Send(client.number, event.message, true);
}

void Relay::Leave(Client& client) {
    if (!client.room) return;
    std::shared_ptr<Room> room = std::move(client.room);
    client.idleOrder = ++lastIdleOrder;
    std::erase(room->players, &client);
    if (room->players.empty()) {
        rooms.erase(room->lobby + "\n" + room->name);
        return;
    }
    Forget(*room, [&](const CachedEvent& event) {
        return event.sender == client.actor && !event.belongsToRoom;
    });
    if (room->players.size() == 1) room->players.front()->idleOrder = ++lastIdleOrder;
    if (room->master == client.actor) room->master = room->players.front()->actor;
    Broadcast(*room, Begin(ToClient::PlayerLeft).Int(client.actor).Int(room->master));
}

void Relay::HandleLeave(Client& client, ByteReader&) {
    Leave(client);
    Send(client, Begin(ToClient::Left));
}

void Relay::SetAccess(Client& client, ByteReader& message) {
    bool isOpen = message.Bool(), isVisible = message.Bool();
    if (!IsMaster(client)) return;
    client.room->isOpen = isOpen;
    client.room->isVisible = isVisible;
    Broadcast(*client.room, Begin(ToClient::Access).Bool(isOpen).Bool(isVisible));
}

void Relay::SetMaster(Client& client, ByteReader& message) {
    int actor = message.Int();
    if (!IsMaster(client) || actor == client.actor) return;
    Room& room = *client.room;
    for (const Client* player : room.players) {
        if (player->actor != actor) continue;
        room.master = actor;
        return Broadcast(room, Begin(ToClient::MasterSwitched).Int(actor));
    }
}

void Relay::UpdateRoomProperties(Client& client, ByteReader& message) {
    RealtimeProperties changed = message.Properties();
    if (!client.room) return;
    Change(client.room->properties, changed);
    Broadcast(*client.room, Begin(ToClient::RoomProperties).Properties(changed));
}

void Relay::UpdatePlayerProperties(Client& client, ByteReader& message) {
    RealtimeProperties changed = message.Properties();
    if (!client.room) return;
    Change(client.properties, changed);
    Broadcast(*client.room,
              Begin(ToClient::PlayerProperties).Int(client.actor).Properties(changed));
}

void Relay::Uncache(Client& client, ByteReader& message) {
    int key = message.Int();
    if (!client.room) return;
    Forget(*client.room, [&](const CachedEvent& event) {
        return event.key == key && (IsMaster(client) || event.sender == client.actor);
    });
}

void Relay::ForwardObserved(Client& client, ByteReader& message) {
    ByteWriter observed = Begin(ToClient::Observed).Int(client.actor).Typed(message.Typed());
    if (!client.room) return;
    for (const Client* player : client.room->players)
        if (player != &client) network.Send(player->number, observed.bytes, false);
}

void Relay::ForwardEvent(Client& client, ByteReader& message) {
    int code = message.Byte(), receivers = message.Byte(), caching = message.Byte();
    if (receivers > int(EventReceivers::MasterClient) ||
        caching > int(EventCaching::AddToRoomCacheGlobal))
        throw BadMessage("unknown receivers or caching mode");
    int key = message.Int();
    ByteWriter event = Begin(ToClient::Event).Byte(code).Int(client.actor).Bool(IsMaster(client));
    event.Typed(message.Typed());
    if (!client.room) return;
    Room& room = *client.room;

    bool belongsToRoom = caching == int(EventCaching::AddToRoomCacheGlobal);
    if (belongsToRoom && room.master != client.actor) return;  // may just have lost that role
    if (caching != int(EventCaching::DoNotCache))
        Cache(room, {client.actor, key, belongsToRoom, event.bytes});
    for (const Client* player : room.players) {
        if (receivers == int(EventReceivers::Others) && player == &client) continue;
        if (receivers == int(EventReceivers::MasterClient) && player->actor != room.master)
            continue;
        Send(*player, event);
    }
}

void Relay::Cache(Room& room, CachedEvent event) {
    room.cachedBytes += event.message.size();
    if (room.cachedBytes > MaxCachedBytes) throw BadMessage("too many cached events in a room");
    room.cache.push_back(std::move(event));
}

template <class Predicate>
void Relay::Forget(Room& room, Predicate&& matches) {
    std::erase_if(room.cache, matches);
    room.cachedBytes = 0;
    for (const CachedEvent& event : room.cache) room.cachedBytes += event.message.size();
}

void Relay::Broadcast(const Room& room, const ByteWriter& message) {
    for (const Client* player : room.players) Send(*player, message);
}

void Relay::Change(RealtimeProperties& properties, const RealtimeProperties& changed) {
    RealtimeProperties all = changed;
    all.insert(properties.begin(), properties.end());
    if (ByteWriter().Properties(all).bytes.size() > MaxPropertyBytes)
        throw BadMessage("too many properties");
    properties = std::move(all);
}
