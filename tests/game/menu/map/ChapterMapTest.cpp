#include "engine/Input.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"
#include "engine/canvas/ScrollView.h"
#include "game/backend/PlayerPrefsManager.h"
#include "game/economy/gifts/MapRewardUI.h"
#include "game/menu/map/ChapterMenuInfo.h"
#include "game/menu/map/ChapterPoint.h"
#include "game/menu/map/MapCharacterPicture.h"
#include "game/menu/map/MapPathDot.h"
#include "game/menu/map/RTSCameraControll.h"
#include "game/menu/map/SplineController.h"
#include "game/services/LocalizationController.h"
#include "game/services/PopupManager.h"
#include "game/stage/SceneControl.h"
#include "tests/game/menu/map/VeteranPlayer.h"

namespace {
class ChapterMap : public VeteranPlayer {
public:
    static void Tap(const std::string& path) {
        Input::PostTap(path);
        AdvanceFrames(30);
    }
    static void Open() { Tap("WorldScreen/Chapter"); }
    static SceneObject* Part(const std::string& path) {
        return Scenes::Find("ChapterMap")->FindChild("Body/List/Content/" + path);
    }
    static ChapterPoint& Point(const std::string& world) {
        return *Part(world + "/Point")->Get<ChapterPoint>();
    }
    static std::string PointSprite(const std::string& world) {
        return Part(world + "/Point")->Get<Image>()->sprite.name;
    }
    static std::string InfoText() {
        ChapterMenuInfo& info = *ChapterMenuInfo::Instance;
        return info.chapterName->GetText() + " | " + info.chapterProgress->GetText();
    }
    static int LitDots(const std::string& world) {
        int lit = 0;
        for (auto& dot : Point(world).splineController->dots)
            lit += dot->image->sprite == SpriteName("DotBright");
        return lit;
    }
};
}  // namespace

TEST_CASE("The chapter map unrolls from its plate, shows the progress and selects chapters") {
    ChapterMap map;
    const Rect& roll = *Rect::Of(*Scenes::Find("ChapterMap"));
    Input::PostTap("WorldScreen/Chapter");
    AdvanceFrames(4);
    CHECK(roll.Height() < 1100);
    AdvanceFrames(30);
    CHECK(roll.Height() == 1250);
    CHECK(PopupManager::Instance->CurrentlyActivePopup()->object->name == "ChapterMap");
    CHECK(map.InfoText() == "4.City | Most rooms won: 7/9");
    CHECK(map.Point("Snow").Available);
    int dots = int(map.Point("City").splineController->dots.size());
    CHECK(map.LitDots("City") == dots * 7 / 9);

    SceneObject& camera = *Scenes::FindFirst<RTSCameraControll>()->object;
    float before = camera.Position().z;
    map.Tap("ChapterMap/Body/List/Content/Snow/Point");
    CHECK(camera.Position().z < before - 5);  // the map behind follows
    CHECK(map.InfoText() == "3.Snow | Most rooms won: 9/9");
    CHECK(GameSettings::ChapterToPlayID == 4);
    CHECK(map.PointSprite("Snow") == "StageSelected");
    CHECK(map.PointSprite("City") == "StageOpen");
    CHECK(PlayerPrefsManager::Instance.GetLastActiveChapterIndex() == 103);
    CHECK(Distance(MapCharacterPicture::Instance->object->Position(),
                   map.Point("Snow").object->Position()) < 0.001f);
    LocalizationController::SetLanguage(LanguageCodes::DE);
    CHECK(map.InfoText() == "3.Schnee | Geschaffte Räume (Rekord): 9/9");
    LocalizationController::SetLanguage(LanguageCodes::EN);

    map.Tap("ChapterMap/Close");
    GameSettings::ChapterToPlayID = 3;  // as if chosen on the map behind
    map.Open();
    CHECK(map.InfoText() == "2.Desert | Most rooms won: 9/9");
    ChapterPoint& closed = map.Point("City");
    closed.Available = false;
    closed.ActivatePoint();
    CHECK(map.InfoText() == "2.Desert | Most rooms won: 9/9");
}

TEST_CASE("Beating the last room of a chapter unlocks the next chapter") {
    for (int reached : {8, 9}) {
        ChapterMap map;
        GamesparksData::PlayerData.LevelProgress = {{2, 9}, {3, reached}};
        SceneControl::Instance->LoadMenuScene();
        AdvanceFrames(30);
        CHECK(map.PointSprite("Desert") != "ChapterLocked");
        CHECK(map.Point("Snow").Available == (reached == 9));
        CHECK((map.PointSprite("Snow") == "ChapterLocked") == (reached == 8));
        CHECK(map.PointSprite("City") == "ChapterLocked");
    }
}

TEST_CASE("A part of the chapter map has dots on its path only while it is visible") {
    ChapterMap map;
    ChapterPoint& jungle = map.Point("Jungle");
    map.Open();
    AdvanceFrames(10);
    auto* list = map.Part("Jungle")->GetInParents<ScrollView>();
    list->SetPosition({0, 1});
    AdvanceFrames(3);
    CHECK(jungle.splineController->dots.empty());
    list->SetPosition({0, 0});
    AdvanceFrames(3);
    CHECK(jungle.splineController->dots.size() > 3);
    CHECK(map.LitDots("Jungle") == int(jungle.splineController->dots.size()));
}
