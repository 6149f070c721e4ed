// Runs every case in its own process, as many at once as there are cores; JOBS=2 limits them to
// two. Each case returns a text, such as its results or what it has found wrong; Run joins these
// texts in the order of the cases.
#pragma once

#include <poll.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <functional>
#include <numeric>
#include <string>
#include <thread>
#include <vector>

class ParallelRunner {
public:
    void Add(std::function<std::string()> test) { cases.push_back(std::move(test)); }

    std::string Run() {
        std::vector<std::string> found(cases.size());
        std::vector<Process> running;
        const char* jobs = std::getenv("JOBS");
        int maxRunning =
            std::max(jobs ? std::atoi(jobs) : int(std::thread::hardware_concurrency()), 1);
        // With many cases, lowers their priority, so that sequential tests running beside them
        // don't finish last.
        int niceness = int(cases.size()) > maxRunning ? 10 : 0;
        for (size_t next = 0; next < cases.size() || !running.empty();) {
            if (next < cases.size() && int(running.size()) < maxRunning) {
                running.push_back(Start(cases[next], found[next], niceness));
                ++next;
                continue;
            }
            std::vector<pollfd> output;
            for (const Process& process : running) output.push_back({process.output, POLLIN, 0});
            poll(output.data(), output.size(), -1);
            for (size_t i = running.size(); i-- > 0;)
                if (output[i].revents != 0 && !ReadOutput(running[i]))
                    running.erase(running.begin() + std::ptrdiff_t(i));
        }
        return std::accumulate(found.begin(), found.end(), std::string());
    }

private:
    struct Process {
        pid_t id;
        int output;  // the end of the pipe that its findings come from
        std::string* found;
    };

    static Process Start(const std::function<std::string()>& test, std::string& found,
                         int niceness) {
        int ends[2];
        if (pipe(ends) != 0) throw std::runtime_error("no pipe");
        pid_t id = fork();
        if (id != 0) {
            close(ends[1]);
            return {id, ends[0], &found};
        }
        nice(niceness);
        try {
            found = test();
        } catch (const std::exception& trouble) {
            found = trouble.what();
        } catch (...) {  // a failed REQUIRE, which has already reported itself
            found = "a case has ended early\n";
        }
        for (size_t sent = 0; sent < found.size();) {
            ssize_t count = write(ends[1], found.data() + sent, found.size() - sent);
            if (count < 0) break;
            sent += size_t(count);
        }
        _exit(0);
    }
    // Returns false when the process has sent everything.
    static bool ReadOutput(const Process& process) {
        char output[4096];
        ssize_t count = read(process.output, output, sizeof(output));
        if (count > 0) process.found->append(output, size_t(count));
        if (count > 0) return true;
        close(process.output);
        int status = 0;
        waitpid(process.id, &status, 0);
        if (status != 0) *process.found += "a case has crashed\n";
        return false;
    }

    std::vector<std::function<std::string()>> cases;
};
