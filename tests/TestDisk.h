// Simulates a disk that loses power. It works like the real one, records every step, and can
// rebuild the folder as it may look after a power cut at any step: whatever wasn't flushed by then
// may be partial, late or missing.
#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <vector>

#include "engine/Disk.h"
#include "engine/Random.h"

class TestDisk : public Disk {
public:
    explicit TestDisk(std::string root) : root(std::move(root)) {
        std::filesystem::create_directories(this->root);
        Instance = this;
        steps.push_back(current);
    }
    ~TestDisk() override {
        Instance = previous;
        std::filesystem::remove_all(root);
    }

    bool isFull = false;  // all writes fail
    void Acknowledge() { current.acknowledged = ++steps.back().acknowledged; }

    int StepCount() const { return int(steps.size()); }
    int AcknowledgedAt(int step) const { return steps[size_t(step)].acknowledged; }

    // Fills `folder` with what a power cut right after that step may leave behind.
    void RebuildAfterPowerCut(int step, Random& random, const std::string& folder) const {
        const State& state = steps[size_t(step)];
        std::map<std::string, int> names = state.names;
        std::vector<Change> late = state.unflushed;
        random.Shuffle(late);
        for (const Change& change : late)
            if (random.Range(0, 2) == 1)
                for (auto& [path, file] : change) names[path] = file;

        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder);
        for (auto& [path, number] : names) {  // sorted, so folders precede their contents
            std::filesystem::path target = folder + path.substr(root.size());
            if (number == None || !std::filesystem::exists(target.parent_path())) continue;
            const File& file = state.files[size_t(number)];
            if (file.isFolder) {
                std::filesystem::create_directory(target);
                continue;
            }
            std::string text = file.text;
            if (!file.isFlushed) text.resize(size_t(random.Range(0, int(text.size()) + 1)));
            Disk().Write(target.string(), text);
        }
    }

    bool MakeFolder(const std::string& path) override {
        if (isFull || !Disk::MakeFolder(path)) return Fail();
        return RecordStep({{path, NewFile({.text = {}, .isFlushed = true, .isFolder = true})}});
    }
    bool Write(const std::string& path, std::string_view text) override {
        if (isFull || !Disk::Write(path, text)) return Fail();
        File file{.text = std::string(text), .isFlushed = false, .isFolder = false};
        int old = Find(path);
        if (old == None) return RecordStep({{path, NewFile(file)}});
        current.files[size_t(old)] = file;
        return RecordStep({});
    }
    bool Flush(const std::string& path) override {
        if (!Disk::Flush(path)) return false;
        if (int file = Find(path); file != None) current.files[size_t(file)].isFlushed = true;
        std::erase_if(current.unflushed, [&](const Change& change) {
            if (std::filesystem::path(change.begin()->first).parent_path() != path) return false;
            for (auto& [name, file] : change) current.names[name] = file;
            return true;
        });
        return RecordStep({});
    }
    bool Rename(const std::string& from, const std::string& to) override {
        int file = Find(from);
        if (!Disk::Rename(from, to)) return false;
        // Renaming does nothing if both names refer to the same file.
        return RecordStep(file == Find(to) ? Change{} : Change{{from, None}, {to, file}});
    }
    bool Link(const std::string& from, const std::string& to) override {
        return Disk::Link(from, to) && RecordStep({{to, Find(from)}});
    }
    bool Remove(const std::string& path) override {
        return Disk::Remove(path) && RecordStep({{path, None}});
    }

private:
    static constexpr int None = -1;
    struct File {
        std::string text;
        bool isFlushed, isFolder;
    };
    using Change = std::map<std::string, int>;  // which file each name refers to from now on
    struct State {
        std::vector<File> files;
        std::map<std::string, int> names;  // flushed
        std::vector<Change> unflushed;
        int acknowledged = 0;
    };

    static bool Fail() {
        errno = ENOSPC;
        return false;
    }
    int Find(const std::string& path) const {
        for (auto change = current.unflushed.rbegin(); change != current.unflushed.rend(); ++change)
            if (auto found = change->find(path); found != change->end()) return found->second;
        auto found = current.names.find(path);
        return found != current.names.end() ? found->second : None;
    }
    int NewFile(File file) {
        current.files.push_back(std::move(file));
        return int(current.files.size()) - 1;
    }
    bool RecordStep(Change change) {
        if (!change.empty()) current.unflushed.push_back(std::move(change));
        steps.push_back(current);
        return true;
    }

    const std::string root;
    Disk* const previous = Instance;
    State current;
    std::vector<State> steps;
};
