// A connection between clients and the relay that delays every packet and loses some. Time and
// chance are the test's own, so that each run is the same.
#pragma once

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cstdint>
#include <deque>
#include <map>
#include <memory>
#include <random>
#include <string>

class LossyConnection {
public:
    LossyConnection(int relayPort, int delay, double loss)
        : relay(AddressOf(relayPort)), delay(delay), loss(loss) {}
    ~LossyConnection() {
        for (auto& [port, way] : ways) close(way);
        close(entrance);
    }
    LossyConnection(const LossyConnection&) = delete;

    int Port() const { return PortOf(entrance); }

    void Step(uint32_t now) {
        sockaddr_in from{};
        for (std::string packet; Read(entrance, packet, from);) {
            auto [way, isNew] = ways.try_emplace(ntohs(from.sin_port), -1);
            if (isNew) way->second = OpenSocket();
            Put(way->second, relay, std::move(packet), now);
        }
        for (auto& [port, way] : ways)
            for (std::string packet; Read(way, packet, from);)
                Put(entrance, AddressOf(port), std::move(packet), now);
        for (; !travelling.empty() && int32_t(now - travelling.front().due) >= 0;
             travelling.pop_front()) {
            const Packet& packet = travelling.front();
            sendto(packet.way, packet.bytes.data(), packet.bytes.size(), 0,
                   reinterpret_cast<const sockaddr*>(&packet.to), sizeof packet.to);
        }
    }

private:
    struct Packet {
        int way;
        sockaddr_in to;
        std::string bytes;
        uint32_t due;
    };

    static sockaddr_in AddressOf(int port) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        address.sin_port = htons(port);
        return address;
    }
    static int OpenSocket() {
        int opened = socket(AF_INET, SOCK_DGRAM | SOCK_NONBLOCK, 0);
        sockaddr_in any = AddressOf(0);
        bind(opened, reinterpret_cast<sockaddr*>(&any), sizeof any);
        return opened;
    }
    static int PortOf(int opened) {
        sockaddr_in own{};
        socklen_t size = sizeof own;
        getsockname(opened, reinterpret_cast<sockaddr*>(&own), &size);
        return ntohs(own.sin_port);
    }
    static bool Read(int way, std::string& packet, sockaddr_in& from) {
        packet.resize(65536);
        socklen_t size = sizeof from;
        ssize_t count = recvfrom(way, packet.data(), packet.size(), 0,
                                 reinterpret_cast<sockaddr*>(&from), &size);
        packet.resize(count > 0 ? count : 0);
        return count >= 0;
    }
    void Put(int way, sockaddr_in to, std::string packet, uint32_t now) {
        if (chance() < loss * chance.max()) return;
        travelling.push_back({way, to, std::move(packet), now + delay});
    }

    sockaddr_in relay;
    int delay;  // milliseconds, each way
    double loss;
    int entrance = OpenSocket();
    std::map<int, int> ways;  // a client's port, and the socket by which the relay knows it
    std::deque<Packet> travelling;
    std::mt19937 chance{7};
};
