#include "game/stage/waves/EnemyNames.h"

#include <algorithm>
#include <sstream>

std::vector<std::string> ParseEnemyNames(const std::string& list, size_t positionCount) {
    std::vector<std::string> names;
    std::istringstream groups(list);
    for (std::string group; std::getline(groups >> std::ws, group, ',');) {
        size_t count = 0, remaining = positionCount - std::min(positionCount, names.size());
        std::string name = group;
        std::istringstream words(group);
        if (words >> count)
            words >> name;
        else
            count = remaining;
        names.insert(names.end(), count, name);
    }
    return names;
}
