#include "standins/relay/RelayProcess.h"

#include <fcntl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>

#include "engine/Text.h"
#include "standins/relay/NetTime.h"
#include "standins/relay/RelayHost.h"

static constexpr uint32_t EmptyTime = 10000;  // milliseconds that an empty relay waits for players

void RunRelay(const RelayAddress& endpoint, bool endsWhenEmpty) {
    RelayHost host(endpoint.address, endpoint.port);
    std::printf("Relay listening on %s:%d\n", endpoint.address.c_str(), host.Port());
    std::fflush(stdout);
    uint32_t lastSeen = NetTime::Now();
    while (!endsWhenEmpty || NetTime::Now() - lastSeen < EmptyTime) {
        host.Wait(50);
        host.Step();
        if (!host.IsEmpty()) lastSeen = NetTime::Now();
    }
}

void StartRelayProcess(const RelayAddress& endpoint) {
    // Only system calls are safe between fork and exec: the sound thread may have held any lock.
    std::string at = Text(endpoint.address, ":", endpoint.port);
    const char* arguments[] = {"vextarion", "--relay",       "--meet-at",
                               at.c_str(),  "--until-empty", nullptr};
    pid_t child = fork();
    if (child == 0) {
        setsid();
        if (fork() != 0) _exit(0);  // so that no one has to wait for the relay to end
        int devNull = open("/dev/null", O_RDWR);
        for (int stream = 0; stream < 3; ++stream) dup2(devNull, stream);
        close_range(3, ~0u, 0);  // otherwise it would keep the lock on the player's data
        execv("/proc/self/exe", const_cast<char**>(arguments));
        _exit(1);
    }
    if (child > 0) waitpid(child, nullptr, 0);
}
