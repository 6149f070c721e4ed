// The page where equal items are fused into a better one. The backend does that; until it replies,
// nothing here can be changed.
#pragma once

#include "game/equipment/FuseItemSlot.h"
#include "game/services/MonoAwakeSingleton.h"

class Button;

class FuseScreen : public MonoAwakeSingleton<FuseScreen> {
public:
    std::vector<Ref<FuseItemSlot>> fuseItemList;  // one for each item that a fusion takes

    void SelectItem(const std::shared_ptr<EquipableItem>& item);
    void DeselectItem(const std::shared_ptr<EquipableItem>& item);
    void Back();  // to the equipment page

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    using Items = std::vector<std::shared_ptr<EquipableItem>>;

    void ActiveScreenChanged(SceneObject* page);
    void FuseButton();
    void SetWaiting(bool isWaitingNow);
    void RefreshGrid();
    void ShowResult(const Items& chosen);
    bool IsReady() const;
    Items Chosen() const;
    Items Candidates(const Items& chosen) const;
    FuseItemSlot* FindTile(const std::shared_ptr<EquipableItem>& item) const;

    Ref<SceneObject> content;
    Template<FuseItemSlot> uiItemPrefab;
    Ref<Button> fuseButton;
    Ref<Image> resultBackground, resultIcon;
    Ref<SceneObject> unknownResult;  // covers the result
    Ref<SceneObject> nothingFits;
    bool isWaiting = false;
};
