// A room's floor as its file shows it: rows of signs, the gate on top. Each sign stands for the
// template that `signs` names, or for none; capitals, digits and b, for crates, are places for
// enemies.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/SceneObject.h"
#include "engine/Template.h"

// Who stands at a sign: {"S": "Slime", "1": "3 Zuded, 1 Pogo"}. Without a number one takes all the
// places that are left.
using EnemiesAtSigns = std::map<std::string, std::string>;

class RoomPlan : public Component {
public:
    static inline Ref<RoomPlan> Instance;
    static constexpr int Width = 11, Height = 20;

    // Before its first frame: another plan.
    void Draw(std::vector<std::string> newRows);
    // All places, from the far end of the room on and from left to right.
    const std::vector<SceneObject*>& Places() const { return object->Children(); }
    // Adds a place for each enemy, in the same order.
    void Seat(const EnemiesAtSigns& who, std::vector<Ref<SceneObject>>& places,
              std::vector<Template<>>& enemies) const;

protected:
    int Order() const override { return -40; }  // spawners and the grid look at what it has made
    void OnCreate() override;
    void OnFirstFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    struct TileOfPlan {
        int row = 0, column = 0;
        Vector3 Corner() const { return {float(column), 0, float(Height / 2 - 1 - row)}; }
        Vector3 Middle() const { return Corner() + Vector3{0.5f, 0, 0.5f}; }
        bool operator==(const TileOfPlan&) const = default;
    };

    char At(TileOfPlan tile) const;
    void Put(TileOfPlan tile);
    std::vector<TileOfPlan> Follow(TileOfPlan tile, char sign) const;

    std::vector<std::string> rows;
    std::map<std::string, std::string> signs;
};
