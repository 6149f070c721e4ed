#include "engine/Input.h"
#include "engine/Screen.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"
#include "engine/rendering/Camera.h"
#include "engine/rendering/Drawable.h"
#include "game/menu/MenuSceneCameraControl.h"
#include "game/menu/ScreenLockInfoBox.h"
#include "game/menu/map/ChapterPoint.h"
#include "game/menu/map/CharacterOnMap.h"
#include "game/menu/map/PathCreator.h"
#include "game/menu/map/RTSCameraControll.h"
#include "game/menu/map/StageOnMap.h"
#include "game/menu/map/TilePathOnMap.h"
#include "game/services/MenuCover.h"
#include "game/services/PopupManager.h"
#include "game/stage/SceneControl.h"
#include "tests/game/menu/map/VeteranPlayer.h"

using GamesparksData::PlayerData;

namespace {
class StageMap : public VeteranPlayer {
public:
    static std::string States() {
        std::string states;
        for (int order = 2; StageOnMap* stage = StageOnMap::Of(order); ++order)
            states += "LSP"[int(stage->State())];
        return states;
    }
    static Vector2 ScreenPoint(int order) {
        Camera* camera = MenuSceneCameraControl::Instance->GetCamera(MenuCameraType::MAP);
        Vector3 position = camera->ToViewport(StageOnMap::Of(order)->object->Position());
        return {position.x, position.y};
    }
    static SceneObject& Rig() { return *Scenes::FindFirst<RTSCameraControll>()->object; }

    // Positions are fractions of the screen.
    static void Touch(Vector2 position, bool isDown) {
        Input::PostTouch(0, position, isDown);
        AdvanceFrame();
    }
    static void Tap(Vector2 position) {
        Touch(position, true);
        Touch(position, false);
        AdvanceFrames(2);
    }
    static void Drag(Vector2 from, Vector2 offset, int frames = 15) {
        for (int i = 0; i <= frames; ++i) Touch(from + offset * (float(i) / float(frames)), true);
    }
    void TapStage(int order) {
        Vector3 at = Rig().Position();
        float z = StageOnMap::Of(order)->object->Position().z;
        Rig().SetPosition({at.x, at.y, z + fromStage});
        Tap(ScreenPoint(order));
    }

private:
    // Distance along z between a stage and the camera that shows it.
    const float fromStage = Rig().Position().z - GameSettings::SelectedStagePos.z;
};
}  // namespace

TEST_CASE("Tapping a finished chapter selects it, even after a restart, and Play opens it") {
    StageMap map;
    CHECK(map.States() == "PPPSL");
    map.TapStage(6);  // not released yet
    CHECK(GameSettings::ChapterToPlayID == 5);
    map.TapStage(3);
    CHECK(map.States() == "PSPPL");
    CHECK(GameSettings::SelectedStagePos == StageOnMap::Of(3)->object->Position());
    AdvanceFrames(2);
    Vector3 hero = Scenes::FindFirst<CharacterOnMap>()->object->Position();
    CHECK(Distance(hero, GameSettings::SelectedStagePos) < 0.3f);
    Ref<SceneObject> figure = Scenes::FindFirst<CharacterOnMap>()->object->Children().at(0);
    for (const char* page : {"Equipment", "World"}) {
        CHECK(figure);
        Input::PostTap(std::string("Navigation/Row/") + page);
        AdvanceFrames(60);
    }
    CHECK_FALSE(figure);  // created anew, as the hero's weapon may have changed

    map.RestartAndReachMenu();
    CHECK(map.States() == "PSPPL");
    CHECK(map.ScreenPoint(3).y == doctest::Approx(0.55f).epsilon(0.1));  // centred on chapter 3
    Input::PostTap("WorldScreen/PlayButton");
    AdvanceFrames(20);
    Input::PostTap("PowerUpPopup/Play");
    AdvanceFrames(60);
    CHECK(SceneControl::LevelsToLoad.at(1).LevelName ==
          GamesparksData::ChapterDataGS[3].Levels[1].LevelName);
    SceneControl::Instance->LoadMenuScene();

    map.RestartAndReachMenu();
    map.TapStage(5);  // chosen by default, so the choice isn't saved
    CHECK(map.States() == "PPPSL");
    CHECK_FALSE(FileEncryptor::FileExists("ORDER_NUMBER_TO_PLAY", true));
    FileEncryptor::SetString("ORDER_NUMBER_TO_PLAY", "6");  // left by a player who got further
    FileEncryptor::Save("ORDER_NUMBER_TO_PLAY", true);
    map.RestartAndReachMenu();
    CHECK(map.States() == "PPPSL");
}

TEST_CASE("The map distinguishes playable chapters from locked ones") {
    StageMap map;
    PlayerData.MapProgress.Chapter = 3;
    GameSettings::ChapterToPlayID = 3;
    SceneControl::Instance->LoadMenuScene();
    AdvanceFrames(30);
    CHECK(map.States() == "PSLLL");
    for (TilePathOnMap* stone : Scenes::FindAll<TilePathOnMap>())
        CHECK(stone->object->Get<Drawable>()->material.color.a ==
              (stone->TileOrderNumber <= 4 ? 1 : 0.5f));
    for (int order : {2, 3, 4, 5, 6}) {
        SceneObject* stage = StageOnMap::Of(order)->object;
        CHECK(stage->FindChild("Lock")->IsActive() == (order > 3));
        CHECK(stage->FindChild("Number/Digits")->IsActive() == (order <= 3));
    }
    CHECK(StageOnMap::Of(2)->object->GetInChildren<Label>()->GetText() == "1");
    for (auto [order, words] :
         {std::pair{5, "Beat chapter 3 first"}, {6, "Nobody has been here yet"}}) {
        map.TapStage(order);
        AdvanceFrames(20);
        const SceneObject& bubble = *ScreenLockInfoBox::Instance->object;
        CHECK(bubble.GetInChildren<Label>()->GetText() == words);
        CHECK(bubble.LocalScale().x == 1);
    }

    SUBCASE("the tutorial is never selected") {
        StageOnMap* tutorial = Create(TemplateNamed<StageOnMap>("StageMarker"));
        tutorial->StageInfoData.OrderNumber = 1;
        AdvanceFrames(2);
        CHECK(tutorial->State() == StageState::Locked);
        CHECK_FALSE(tutorial->object->FindChild("Lock")->IsActive());
        tutorial->OnStageClicked();
        CHECK(GameSettings::ChapterToPlayID == 3);
    }
    SUBCASE("the last chapter stays selected once everything is beaten") {
        PlayerData.MapProgress.Chapter = GameSettings::ChapterToPlayID = 6;
        SceneControl::Instance->LoadMenuScene();
        AdvanceFrames(30);
        CHECK(GameSettings::ChapterToPlayID == 5);
        CHECK(map.States() == "PPPSL");
        StageOnMap::Of(6)->OnStageClicked();
        CHECK(GameSettings::ChapterToPlayID == 5);
        CustomScreen* notice = PopupManager::Instance->CurrentlyActivePopup();
        REQUIRE(notice);
        CHECK(notice->object->name == "Chapter2Popup");
        StageOnMap::Of(3)->OnStageClicked();  // to play it again
        SceneControl::Instance->LoadMenuScene();
        AdvanceFrames(30);
        CHECK(GameSettings::ChapterToPlayID == 3);
    }
}

TEST_CASE("Rebuilding a world's road doesn't duplicate its points, and the road can be cleared") {
    StartOver();
    Scenes::Load("GalleryMap");
    AdvanceFrames(2);
    auto* roads = Scenes::FindFirst<PathCreator>();
    WorldOnMap* world = roads->FindWorldOnMap();
    size_t parts = world->PathParent->Children().size();
    roads->CreatePointsForSpecifficWorld();
    CHECK(world->PathParent->Children().size() == 2 * parts);
    AdvanceFrame();
    std::string points;
    for (SceneObject* point : world->BezierParent->Children()) points += point->name[0];
    CHECK(points == "ACCA");
    roads->DeleteAllSegmentsAndPathPoints();
    AdvanceFrame();
    CHECK(world->PathParent->Children().empty());
    StartOver();
}

TEST_CASE("The map shows the chapter to play even without a session") {
    TestSession session;
    Scenes::Load("MenuScene");
    AdvanceFrames(60);
    CHECK(StageMap::States() == "SLLLL");
    CHECK(StageMap::ScreenPoint(2).y == doctest::Approx(0.55f).epsilon(0.1));
}

TEST_CASE("Taps on anything above the map don't reach it") {
    StageMap map;
    map.TapStage(4);  // selects chapter 4, and leaves the map centred on it
    GameSettings::ChapterToPlayID = 5;
    SceneObject* cover = Scenes::NewObject("Sign", Scenes::Find("WorldScreen"));
    Rect* rect = cover->Add<Rect>();
    cover->Add<Image>();
    rect->SetOffset(rect->FromScreen(map.ScreenPoint(4) * Screen::Size()));
    map.Tap(map.ScreenPoint(4));
    CHECK(GameSettings::ChapterToPlayID == 5);
    PopupManager::Instance->ShowPopup("SettingsScreen");
    cover->Destroy();
    map.Tap(map.ScreenPoint(4));
    CHECK(GameSettings::ChapterToPlayID == 5);
    PopupManager::Instance->HideAllPopups();
    PopupManager::Instance->ShowPopup("SettingsScreen");  // again, so the map stays blocked
    AdvanceFrames(20);
    float before = map.Rig().Position().z;
    map.Drag({0.5f, 0.5f}, {0, 0.1f});
    map.Touch({0.5f, 0.6f}, false);
    CHECK(map.Rig().Position().z == before);
    PopupManager::Instance->HideAllPopups();
    AdvanceFrames(30);
    map.Tap(map.ScreenPoint(4));
    CHECK(GameSettings::ChapterToPlayID == 4);
}

TEST_CASE("The map follows the finger, glides on, and springs back from its ends") {
    StageMap map;
    SceneObject& rig = map.Rig();
    const Vector2 middle{0.5f, 0.55f};
    float start = rig.Position().z;
    map.Drag(middle, {0, 0.2f});
    float dragged = rig.Position().z;
    CHECK(dragged < start - 3);
    map.Touch(middle + Vector2{0, 0.21f}, false);
    AdvanceFrames(60);
    CHECK(rig.Position().z < dragged);  // the map glides on after the finger is lifted

    for (int i = 0; i < 8; ++i) {  // to the first chapter
        map.Drag({0.5f, 0.3f}, {0, 0.5f}, 6);
        map.Touch({0.5f, 0.8f}, false);
        AdvanceFrames(60);
    }
    float end = rig.Position().z;
    map.Drag({0.5f, 0.3f}, {0, 0.25f});
    float pulled = end - rig.Position().z;
    CHECK(pulled > 0.3f);
    CHECK(pulled < 2.6f);  // beyond its end, the map moves only half as far
    map.Drag({0.5f, 0.55f}, {0, 0.25f});
    CHECK(end - rig.Position().z - pulled < pulled);  // a second pull moves it even less
    float pulledTo = rig.Position().z;
    map.Drag({0.5f, 0.8f}, {0, -0.05f}, 5);
    float back = rig.Position().z;
    map.Drag({0.5f, 0.75f}, {0, 0.05f}, 5);
    CHECK(back - rig.Position().z < (back - pulledTo) / 2);  // easing off a little doesn't help
    map.Touch({0.5f, 0.8f}, false);
    AdvanceFrames(120);
    CHECK(rig.Position().z == doctest::Approx(end).epsilon(0.001));
    CHECK(rig.Position().x == doctest::Approx(-300));

    auto* camera = Scenes::FindFirst<RTSCameraControll>();
    rig.SetPosition(rig.Position() + Vector3{1, 0, -2});  // beyond two limits at once
    camera->OnFingerUp();
    AdvanceFrames(10);
    CHECK(rig.Position().x == -299);  // x springs back only after z
    CHECK(rig.Position().z > end - 1);
    AdvanceFrames(200);
    CHECK(rig.Position().x == -300);
    CHECK(rig.Position().z == doctest::Approx(end));

    SceneObject* card = Scenes::NewObject("Card");
    card->Add<MenuCover>();
    PopupManager::Instance->ShowPopup("EnergyPopup");
    PopupManager::Instance->HideAllPopups();  // releases the map, but the card still blocks it
    AdvanceFrames(30);
    map.Drag(middle, {0, -0.3f});
    CHECK(rig.Position().z == doctest::Approx(end).epsilon(0.001));
    map.Touch(middle, false);
    card->Destroy();
    SceneObject* returnButton = Scenes::Find("WorldScreen")->FindChild("WayBack");
    CHECK(returnButton->IsActive());
    Input::PostTap("WorldScreen/WayBack");
    AdvanceFrames(120);
    CHECK(rig.Position().z == doctest::Approx(start).epsilon(0.01));
    CHECK_FALSE(returnButton->IsActive());

    rig.SetPosition({-300, rig.Position().y, end});
    camera->LocateCharacterOnMap();
    AdvanceFrames(5);
    map.Touch(middle, true);  // a touch stops the automatic movement
    float stopped = rig.Position().z;
    AdvanceFrames(60);
    CHECK(rig.Position().z == stopped);
}
