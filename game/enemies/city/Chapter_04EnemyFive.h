// Hoarder: a dustbin on its heap. It digs for odds and ends and lobs them one after another: the
// first at the closest player, the others anywhere. Its lid shows how many are still to come.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"
#include "game/enemies/core/EnemyShot.h"

class Chapter_04EnemyFive : public NonMatrixMovingEnemies {
public:
    int NumOfBullets = 4;          // per volley
    float DistBetweenBullets = 2;  // between landing points, and from itself
    Ref<SceneObject> SpawnPos;
    Ref<SceneObject> Body;  // faces the direction of each throw
    Ref<SceneObject> Lid;
    Template<class Ch_04EnemyFiveBullet> Ch_04EnemyFiveBullet;

    void SetTarget(SceneObject* target) override;  // for the next volley
    void StartAttack() override;
    void BulletsToSpawn_AnimEvent();  // throws one piece

    void StartTrashSearching();
    void InstantiateBullet(Vector3 position, Vector3 destination, int number);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    Vector3 _targetPos;                         // the target's position when the volley began
    std::vector<Vector3> _restrictedPositions;  // nothing else lands near these
    int _numOfBullets = 0;                      // thrown so far in this volley
    Vector3 bodyDirection;
};

class Ch_04EnemyFiveBullet : public LobbedShot {
public:
    std::vector<Ref<SceneObject>> Bullets;  // one of them is picked at random

protected:
    void OnFirstFrame() override;
    void CheckContent(ContentReport& report) const override;
};
