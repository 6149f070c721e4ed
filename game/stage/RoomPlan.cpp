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
    for (SceneObject* position : std::vector(object->Children())) position->DestroyNow();
    rows = std::move(newRows);
    for (int row = 0; row < Height; ++row) {
        for (int column = 0; column < Width; ++column) {
            PlanTile tile{row, column};
            if (IsSpawnPoint(At(tile)))
                Scenes::NewObject({At(tile)}, object)->SetPosition(tile.Middle());
        }
    }
}

// Not in OnCreate: the objects depend on the current level, which isn't known there yet.
void RoomPlan::OnFirstFrame() {
    for (int row = 0; row < Height; ++row)
        for (int column = 0; column < Width; ++column) Put({row, column});
    Navigation::Invalidate();
}

// Creates rails and tracks only once, at their left or near end.
void RoomPlan::Put(PlanTile tile) {
    char sign = At(tile);
    auto found = signs.find({sign});
    if (found == signs.end() || !Content::FindFile("templates", found->second)) return;
    Template<> original = TemplateNamed(found->second);
    bool isLengthwise = sign == '|', isLine = isLengthwise || sign == '-' || sign == '=';
    if (isLine && At(isLengthwise ? PlanTile{tile.row + 1, tile.column}
                                  : PlanTile{tile.row, tile.column - 1}) == sign)
        return;
    bool isGround = sign == '#' || sign == '%' || sign == '~';
    SceneObject* made = Create(original, isGround ? tile.Corner() : tile.Middle(),
                               isLengthwise ? Quaternion::Euler(0, 90, 0) : Quaternion(), object);
    TileReceiver* receiver = made ? made->Get<TileReceiver>() : nullptr;
    if (!receiver) return;
    std::vector<Vector3> middles;
    for (PlanTile next : Follow(tile, isLine ? sign : 'o')) middles.push_back(next.Middle());
    receiver->ReceiveTiles(middles);
}

// Returns the line of tiles with that sign that begins at or next to the tile.
std::vector<RoomPlan::PlanTile> RoomPlan::Follow(PlanTile tile, char sign) const {
    std::vector<PlanTile> line;
    if (At(tile) == sign) line.push_back(tile);
    for (;;) {
        PlanTile neighbours[] = {{tile.row, tile.column - 1},
                                 {tile.row - 1, tile.column},
                                 {tile.row, tile.column + 1},
                                 {tile.row + 1, tile.column}};
        auto next = std::ranges::find_if(neighbours, [&](PlanTile neighbour) {
            return At(neighbour) == sign && std::ranges::find(line, neighbour) == line.end();
        });
        if (next == std::end(neighbours)) return line;
        line.push_back(tile = *next);
    }
}

void RoomPlan::AppendEnemies(const EnemiesBySign& enemiesBySign,
                             std::vector<Ref<SceneObject>>& positions,
                             std::vector<Template<>>& enemies) const {
    for (auto& [sign, names] : enemiesBySign) {
        std::vector<SceneObject*> freePositions;
        for (SceneObject* position : EnemyPositions())
            if (position->name == sign) freePositions.push_back(position);
        std::vector<std::string> enemyNames = ParseEnemyNames(names, freePositions.size());
        if (enemyNames.size() > freePositions.size())
            LogError(Scenes::ActiveName(), " has too few places marked ", sign, " for ", names);
        for (size_t i = 0; i < std::min(enemyNames.size(), freePositions.size()); ++i) {
            positions.push_back(freePositions[i]);
            enemies.push_back(TemplateNamed(enemyNames[i]));
        }
    }
}
