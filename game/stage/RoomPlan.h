// A room's floor plan, as drawn in its scene file: rows of characters ("signs"), with the gate at
// the top. `signs` maps them to templates; some have none. Capitals, digits and b (for crates) mark
// the positions of enemies.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/SceneObject.h"
#include "engine/Template.h"

// The enemies for each sign: {"S": "Slime", "1": "3 Zuded, 1 Pogo"}. A name without a number fills
// all remaining positions.
using EnemiesBySign = std::map<std::string, std::string>;

class RoomPlan : public Component {
public:
    static inline Ref<RoomPlan> Instance;
    static constexpr int Width = 11, Height = 20;

    // Replaces the plan; only before the first frame.
    void Draw(std::vector<std::string> newRows);
    // All enemy positions, from the far end of the room to the near end and from left to right.
    const std::vector<SceneObject*>& EnemyPositions() const { return object->Children(); }
    // Appends the enemies and their positions, in the same order.
    void AppendEnemies(const EnemiesBySign& enemiesBySign, std::vector<Ref<SceneObject>>& positions,
                       std::vector<Template<>>& enemies) const;

protected:
    int Order() const override { return -40; }  // before spawners and the grid, which build on it
    void OnCreate() override;
    void OnFirstFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    struct PlanTile {
        int row = 0, column = 0;
        Vector3 Corner() const { return {float(column), 0, float(Height / 2 - 1 - row)}; }
        Vector3 Middle() const { return Corner() + Vector3{0.5f, 0, 0.5f}; }
        bool operator==(const PlanTile&) const = default;
    };

    char At(PlanTile tile) const;
    void Put(PlanTile tile);
    std::vector<PlanTile> Follow(PlanTile tile, char sign) const;

    std::vector<std::string> rows;
    std::map<std::string, std::string> signs;
};
