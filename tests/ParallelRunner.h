// Runs every case in its own process, as many at once as there are cores; JOBS=2 limits them to
// two. A case returns a text with whatever it finds wrong; the results are joined in the order of
// the cases.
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
        int most = std::max(jobs ? std::atoi(jobs) : int(std::thread::hardware_concurrency()), 1);
        // With many cases, lowers their priority, so that sequential tests running beside them
        // don't finish last.
        int later = int(cases.size()) > most ? 10 : 0;
        for (size_t next = 0; next < cases.size() || !running.empty();) {
            if (next < cases.size() && int(running.size()) < most) {
                running.push_back(Start(cases[next], found[next], later));
                ++next;
                continue;
            }
            std::vector<pollfd> words;
            for (const Process& process : running) words.push_back({process.words, POLLIN, 0});
            poll(words.data(), words.size(), -1);
            for (size_t i = running.size(); i-- > 0;)
                if (words[i].revents != 0 && !Listen(running[i]))
                    running.erase(running.begin() + std::ptrdiff_t(i));
        }
        return std::accumulate(found.begin(), found.end(), std::string());
    }

private:
    struct Process {
        pid_t id;
        int words;  // the end of the pipe that its findings come from
        std::string* found;
    };

    static Process Start(const std::function<std::string()>& test, std::string& found, int later) {
        int ends[2];
        if (pipe(ends) != 0) throw std::runtime_error("no pipe");
        pid_t id = fork();
        if (id != 0) {
            close(ends[1]);
            return {id, ends[0], &found};
        }
        nice(later);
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
    static bool Listen(const Process& process) {
        char words[4096];
        ssize_t count = read(process.words, words, sizeof(words));
        if (count > 0) process.found->append(words, size_t(count));
        if (count > 0) return true;
        close(process.words);
        int status = 0;
        waitpid(process.id, &status, 0);
        if (status != 0) *process.found += "a case has crashed\n";
        return false;
    }

    std::vector<std::function<std::string()>> cases;
};
