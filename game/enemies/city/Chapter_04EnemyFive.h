// Hoarder: a dustbin on its heap. It digs for odds and ends and lobs them, one after the other: the
// first at the closest player, the others anywhere. Its lid shows how many are still to come.
#pragma once

#include "game/combat/MatrixMovingEnemies.h"
#include "game/enemies/core/EnemyShot.h"

class Chapter_04EnemyFive : public NonMatrixMovingEnemies {
public:
    int NumOfBullets = 4;          // a volley
    float DistBetweenBullets = 2;  // between the places where they come down, and from itself
    Ref<SceneObject> SpawnPos;
    Ref<SceneObject> Body;  // looks after what it throws
    Ref<SceneObject> Lid;
    Template<class Ch_04EnemyFiveBullet> Ch_04EnemyFiveBullet;

    void SetTarget(SceneObject* target) override;  // of the next volley
    void StartAttack() override;
    void BulletsToSpawn_AnimEvent();  // one piece

    void StartTrashSearching();
    void InstantiateBullet(Vector3 place, Vector3 destination, int number);

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    Vector3 _targetPos;                         // when the volley began
    std::vector<Vector3> _restrictedPositions;  // nothing else comes down near them
    int _numOfBullets = 0;                      // thrown in this volley
    Vector3 bodyDirection;
};

class Ch_04EnemyFiveBullet : public LobbedShot {
public:
    std::vector<Ref<SceneObject>> Bullets;  // what it may be

protected:
    void OnFirstFrame() override;
    void CheckContent(ContentReport& report) const override;
};
