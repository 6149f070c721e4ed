#include "game/stage/RoomPlan.h"

#include <algorithm>

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/navigation/Navigation.h"
#include "game/stage/TileReceiver.h"
#include "game/stage/waves/EnemyNames.h"

DESCRIBE(RoomPlan, Component, rows, signs)

static bool IsSpawnPoint(char sign) {
    return std::isupper(sign) || std::isdigit(sign) || sign == 'b';
}

void RoomPlan::CheckContent(ContentReport& report) const {
    if (rows.empty()) return;  // the base scene of all rooms
    report.Check(rows.size() == Height, "rows must have 20 entries");
    for (const std::string& row : rows)
        report.Check(row.size() == Width, "each row must have 11 characters");
}

char RoomPlan::At(PlanTile tile) const {
    bool isInside = tile.row >= 0 && tile.row < int(rows.size()) && tile.column >= 0 &&
                    tile.column < int(rows[size_t(tile.row)].size());
    return isInside ? rows[size_t(tile.row)][size_t(tile.column)] : ' ';
}

void RoomPlan::OnCreate() {
    Instance = this;
    Draw(std::move(rows));
}

void RoomPlan::Draw(std::vector<std::string> newRows) {
    for (SceneObject* place : std::vector(object->Children())) place->DestroyNow();
    rows = std::move(newRows);
    for (int row = 0; row < Height; ++row) {
        for (int column = 0; column < Width; ++column) {
            PlanTile tile{row, column};
            if (IsSpawnPoint(At(tile)))
                Scenes::NewObject({At(tile)}, object)->SetPosition(tile.Middle());
        }
    }
}

// The current level isn't known any earlier.
void RoomPlan::OnFirstFrame() {
    for (int row = 0; row < Height; ++row)
        for (int column = 0; column < Width; ++column) Put({row, column});
    Navigation::Change();
}

// Creates rails and tracks only once, at their left or near end.
void RoomPlan::Put(PlanTile tile) {
    char sign = At(tile);
    auto found = signs.find({sign});
    if (found == signs.end() || !Content::FindFile("templates", found->second)) return;
    Template<> thing = TemplateNamed(found->second);
    bool isAlong = sign == '|', isLine = isAlong || sign == '-' || sign == '=';
    if (isLine && At(isAlong ? PlanTile{tile.row + 1, tile.column}
                             : PlanTile{tile.row, tile.column - 1}) == sign)
        return;
    bool isGround = sign == '#' || sign == '%' || sign == '~';
    SceneObject* made = Create(thing, isGround ? tile.Corner() : tile.Middle(),
                               isAlong ? Quaternion::Euler(0, 90, 0) : Quaternion(), object);
    TileReceiver* taker = made ? made->Get<TileReceiver>() : nullptr;
    if (!taker) return;
    std::vector<Vector3> middles;
    for (PlanTile next : Follow(tile, isLine ? sign : 'o')) middles.push_back(next.Middle());
    taker->ReceiveTiles(middles);
}

// Returns the line of tiles with that sign that begins at or next to the tile.
std::vector<RoomPlan::PlanTile> RoomPlan::Follow(PlanTile tile, char sign) const {
    std::vector<PlanTile> line;
    if (At(tile) == sign) line.push_back(tile);
    for (;;) {
        PlanTile ways[] = {{tile.row, tile.column - 1},
                           {tile.row - 1, tile.column},
                           {tile.row, tile.column + 1},
                           {tile.row + 1, tile.column}};
        auto next = std::ranges::find_if(ways, [&](PlanTile way) {
            return At(way) == sign && std::ranges::find(line, way) == line.end();
        });
        if (next == std::end(ways)) return line;
        line.push_back(tile = *next);
    }
}

void RoomPlan::AppendEnemies(const EnemiesBySign& who, std::vector<Ref<SceneObject>>& places,
                             std::vector<Template<>>& enemies) const {
    for (auto& [sign, names] : who) {
        std::vector<SceneObject*> free;
        for (SceneObject* place : Places())
            if (place->name == sign) free.push_back(place);
        std::vector<std::string> standing = ParseEnemyNames(names, free.size());
        if (standing.size() > free.size())
            LogError(Scenes::ActiveName(), " has too few places marked ", sign, " for ", names);
        for (size_t i = 0; i < std::min(standing.size(), free.size()); ++i) {
            places.push_back(free[i]);
            enemies.push_back(TemplateNamed(standing[i]));
        }
    }
}
