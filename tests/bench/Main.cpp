#include <cstdio>
#include <cstring>

#include "engine/Files.h"
#include "engine/StartOver.h"
#include "game/services/FinishedTutorial.h"
#include "tests/TestFolder.h"
#include "tests/TestLog.h"
#include "tests/bench/Bench.h"

struct Entry {
    const char *name, *unit;
    double (*run)();
};
static std::vector<Entry>& Entries() {
    static std::vector<Entry> entries;
    return entries;
}

Bench::Bench(const char* name, const char* unit, double (*run)()) {
    Entries().push_back({name, unit, run});
}

// The first word selects the benchmarks whose names contain it; some of them use the words after
// it.
int main(int count, char** arguments) {
    if (count > 2) Bench::arguments.assign(arguments + 2, arguments + count);
    ShowOnlyErrors();
    SetDataFolder(TestFolder() + "/data");
    StoreFinishedTutorial();
    StartOver();
    for (const Entry& entry : Entries()) {
        if (count > 1 && !std::strstr(entry.name, arguments[1])) continue;
        std::printf("%s = %.3g %s\n", entry.name, entry.run(), entry.unit);
        std::fflush(stdout);
    }
}
