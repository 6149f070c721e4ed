#include "game/services/NameColors.h"

#include "engine/Random.h"
#include "engine/Text.h"
#include "engine/rendering/Palette.h"

static int Find(int id) {
    return Palette::Find(Text("Name", id));
}

Color NameColors::Of(int id) {
    int index = Find(id);
    return index < 0 ? Color() : Palette::At(index);
}

Color NameColors::OfPartner(int id, int own) {
    if (id != own && Find(id) >= 0) return Of(id);
    std::vector<int> others;
    for (int other = 0; Find(other) >= 0; ++other)
        if (other != own) others.push_back(other);
    return Of(others.empty() ? own : Chance().Pick(others));
}
