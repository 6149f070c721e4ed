// A connection between clients and the relay that delays every packet and loses some. It uses the
// test's clock and a fixed random seed, so that every run is the same.
#pragma once

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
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
        for (auto& [port, udpSocket] : socketsByPort) close(udpSocket);
        close(clientSocket);
    }
    LossyConnection(const LossyConnection&) = delete;

    int Port() const { return PortOf(clientSocket); }
    void SetLoss(double share) { loss = share; }
    void LimitTo(int bytesPerSecond) { bytesPerMillisecond = bytesPerSecond / 1000.0; }

    void Step(uint32_t now) {
        sockaddr_in from{};
        for (std::string packet; Read(clientSocket, packet, from);) {
            auto [udpSocket, isNew] = socketsByPort.try_emplace(ntohs(from.sin_port), -1);
            if (isNew) udpSocket->second = OpenSocket();
            Enqueue(udpSocket->second, relay, std::move(packet), now);
        }
        for (auto& [port, udpSocket] : socketsByPort)
            for (std::string packet; Read(udpSocket, packet, from);)
                Enqueue(clientSocket, AddressOf(port), std::move(packet), now);
        for (; !inTransit.empty() && int32_t(now - inTransit.front().due) >= 0;
             inTransit.pop_front()) {
            const Packet& packet = inTransit.front();
            sendto(packet.udpSocket, packet.bytes.data(), packet.bytes.size(), 0,
                   reinterpret_cast<const sockaddr*>(&packet.to), sizeof packet.to);
        }
    }

private:
    struct Packet {
        int udpSocket;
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
    static bool Read(int udpSocket, std::string& packet, sockaddr_in& from) {
        packet.resize(65536);
        socklen_t size = sizeof from;
        ssize_t count = recvfrom(udpSocket, packet.data(), packet.size(), 0,
                                 reinterpret_cast<sockaddr*>(&from), &size);
        packet.resize(count > 0 ? count : 0);
        return count >= 0;
    }
    void Enqueue(int udpSocket, sockaddr_in to, std::string packet, uint32_t now) {
        if (generator() < loss * generator.max()) return;
        busyUntil = std::max(busyUntil, double(now)) + packet.size() / bytesPerMillisecond;
        inTransit.push_back({udpSocket, to, std::move(packet), uint32_t(busyUntil) + delay});
    }

    sockaddr_in relay;
    int delay;  // milliseconds, each way
    double loss;
    double bytesPerMillisecond = 1e9, busyUntil = 0;  // everything waits in the same queue
    int clientSocket = OpenSocket();
    std::map<int, int> socketsByPort;  // one per client, by its port; sends to the relay
    std::deque<Packet> inTransit;
    std::mt19937 generator{7};
};
