// Runs every case in a process of its own, as many at once as there are cores; JOBS=2 leaves some
// to others. A case tells in words what it finds wrong; all of that comes back, in the order of the
// cases.
#pragma once

#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <deque>
#include <functional>
#include <string>
#include <thread>
#include <vector>

class InParallel {
public:
    void Add(std::function<std::string()> test) { cases.push_back(std::move(test)); }

    std::string Run() {
        std::string found;
        std::deque<Process> running;
        const char* jobs = std::getenv("JOBS");
        int most = std::max(jobs ? std::atoi(jobs) : int(std::thread::hardware_concurrency()), 1);
        for (size_t next = 0; next < cases.size() || !running.empty();) {
            if (next < cases.size() && int(running.size()) < most) {
                running.push_back(Start(cases[next++]));
                continue;
            }
            found += Finish(running.front());
            running.pop_front();
        }
        return found;
    }

private:
    struct Process {
        pid_t id;
        FILE* words;
    };

    static Process Start(const std::function<std::string()>& test) {
        int ends[2];
        if (pipe(ends) != 0) throw std::runtime_error("no pipe");
        pid_t id = fork();
        if (id != 0) {
            close(ends[1]);
            return {id, fdopen(ends[0], "r")};
        }
        std::string found;
        try {
            found = test();
        } catch (const std::exception& trouble) {
            found = trouble.what();
        } catch (...) {  // a REQUIRE, which has told what it wants
            found = "a case has ended early\n";
        }
        for (size_t sent = 0; sent < found.size();) {
            ssize_t count = write(ends[1], found.data() + sent, found.size() - sent);
            if (count < 0) break;
            sent += size_t(count);
        }
        _exit(0);
    }
    static std::string Finish(const Process& process) {
        std::string found;
        for (int letter; (letter = std::fgetc(process.words)) != EOF;) found += char(letter);
        std::fclose(process.words);
        int status = 0;
        waitpid(process.id, &status, 0);
        return status == 0 ? found : found + "a case has crashed\n";
    }

    std::vector<std::function<std::string()>> cases;
};
