#include "game/services/LocalizationController.h"

#include <functional>
#include <set>
#include <unordered_map>

#include "engine/Content.h"
#include "engine/Developer.h"
#include "engine/SceneObject.h"
#include "engine/StartOver.h"
#include "engine/canvas/DropDown.h"
#include "engine/canvas/Fonts.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/TextLayout.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksManager.h"
#include "game/services/CustomDebug.h"
#include "game/services/ExtensionMethods.h"

DESCRIBE(LocalizationController, Component)
DESCRIBE(LocalizationText, Component, Key, _textScript)
DESCRIBE(LocalizationForDropdown, Component, Type)
STARTS_OVER(LocalizationController, Language, mustChoose)

using GamesparksData::PlayerData;

// Each subsystem has its own file.
static void ForEachText(const std::function<void(const Json&)>& action) {
    for (const std::string& file : Content::Names("texts"))
        if (const Json* table = Content::Read("texts", file))
            for (const Json& entry : (*table)["result"].Items()) action(entry);
}

static const std::unordered_map<std::string, const Json*>& Texts() {
    static std::unordered_map<std::string, const Json*> texts;
    static int version = 0;
    if (std::exchange(version, Content::Version()) == Content::Version()) return texts;
    texts.clear();
    ForEachText([](const Json& entry) { texts.emplace(entry["KEY"].Text(), &entry); });
    return texts;
}

static const bool isChecked = Content::AddCheck([](ContentReport& report) {
    std::set<std::string> keys;
    ForEachText([&](const Json& entry) {
        const std::string& key = entry["KEY"].Text();
        if (!keys.insert(key).second)
            report.Fail(Text(entry.FileAndLine(), ": the text ", key, " is listed twice"));
        if (entry["EN"].Text().empty())
            report.Fail(Text(entry.FileAndLine(), ": the text ", key, " has no English version"));
    });
});

const std::string& LocalizationController::GetText(const std::string& key, LanguageCodes language) {
    auto found = Texts().find(key);
    if (found == Texts().end()) {
        static std::string missing;
        CustomDebug::Log("THERE'S NO ENTRY FOR *" + key + "*", "#ff2222");
        return missing = "There's no entry for " + key;
    }
    // RS is no longer maintained.
    bool isRetired = language == LanguageCodes::RS;
    const std::string& translation = (*found->second)[isRetired ? "EN" : NameOf(language)].Text();
    return translation.empty() ? (*found->second)["EN"].Text() : translation;
}

const std::string& LocalizationController::GetSingleText(const std::string& key) {
    return GetText(key, Language);
}

std::string LocalizationController::ToUpper(std::string text) {
    bool isTurkish = Language == LanguageCodes::TR;  // its capital i keeps the dot
    return ::ToUpper(isTurkish ? StringExtension::Replace(text, "i", "İ") : text);
}

static void SendLanguage(std::string_view code) {
    GamesparksManager::Instance.LogEventRequest("DT_SET_LANGUAGE_CODE", "LANGUAGE_CODE",
                                                std::string(code));
}

// Countries that get Latin American Spanish.
static bool IsLatinAmerican(const std::string& country) {
    static const std::string countries =
        "MX CO AR PE VE CL EC GT CU BO DO HN PY SV NI CR PR PA UY GQ";
    return country.size() == 2 && countries.find(country) != std::string::npos;
}

static LanguageCodes DeviceLanguage(const std::string& country) {
    const char* setting = std::getenv("LC_ALL");
    if (!setting || !*setting) setting = std::getenv("LANG");
    std::string language = std::string(setting ? setting : "").substr(0, 2);
    if (language == "es") return IsLatinAmerican(country) ? LanguageCodes::ESLA : LanguageCodes::ES;
    if (language == "pt") return country == "BR" ? LanguageCodes::PTB : LanguageCodes::PT;
    static const std::map<std::string, LanguageCodes> others = {
        {"eu", LanguageCodes::ES}, {"ca", LanguageCodes::ES}, {"zh", LanguageCodes::CN},
        {"fr", LanguageCodes::FR}, {"de", LanguageCodes::DE}, {"it", LanguageCodes::IT},
        {"ja", LanguageCodes::JP}, {"ko", LanguageCodes::KR}, {"ru", LanguageCodes::RU}};
    auto found = others.find(language);
    return found == others.end() ? LanguageCodes::EN : found->second;
}

LanguageCodes LocalizationController::GetLanguageCode() {
    if (!IsSignedIn()) return DeviceLanguage("");
    std::string& stored = PlayerData.Language;
    if (stored.empty()) return DeviceLanguage(PlayerData.Location);
    if (stored == "RS") {
        SendLanguage("EN");
        return LanguageCodes::EN;
    }
    int64_t code = 0;
    if (EnumValue(TypeName<LanguageCodes>(), stored, code) && NameOf(LanguageCodes(code)) == stored)
        return LanguageCodes(code);
    LogInfo("Language exception");
    stored = "EN";
    return LanguageCodes::EN;
}

void LocalizationController::Use(LanguageCodes code) {
    Language = code;
    Fonts::Use(code == LanguageCodes::JP   ? HanLetters::Japanese
               : code == LanguageCodes::KR ? HanLetters::Korean
                                           : HanLetters::Chinese);
}

void LocalizationController::SetLanguage(LanguageCodes languageCode) {
    CustomDebug::Log("Set language to: " + std::string(NameOf(languageCode)), "#ddffaa");
    Use(languageCode);
    for (LocalizationText* text : Scenes::FindAll<LocalizationText>()) text->OnLanguageChanged();
    for (LocalizationForDropdown* list : Scenes::FindAll<LocalizationForDropdown>())
        list->SetTranslation();
    TranslateOnLanguageChangeControl::Translate();
}

void LocalizationController::OnFirstFrame() {
    object->KeepAcrossScenes();
}

void LocalizationController::OnFrame() {
    if (std::exchange(mustChoose, false)) ChooseLanguage();
    if (Developer::KeyWentDown(Key::F1)) SetLanguage(LanguageCodes::EN);
    if (Developer::KeyWentDown(Key::F2)) SetLanguage(LanguageCodes::RS);
    if (Developer::KeyWentDown(Key::F3)) SetLanguage(LanguageCodes::PTB);
}

// Sends the language chosen at the first start to the backend.
void LocalizationController::ChooseLanguage() {
    Use(GetLanguageCode());
    if (IsSignedIn() && PlayerData.Language.empty()) {
        PlayerData.Language = NameOf(Language);
        SendLanguage(PlayerData.Language);
    }
    for (LocalizationText* text : Scenes::FindAll<LocalizationText>()) text->OnLanguageChanged();
}

void LocalizationText::CheckContent(ContentReport& report) const {
    report.Check(Texts().contains(Key), "there is no text for the key \"" + Key + "\"");
}

void LocalizationText::OnEnable() {
    OnLanguageChanged();
    TranslateOnLanguageChangeControl::OnLanguageChanged.Add(this,
                                                            &LocalizationText::OnLanguageChanged);
}
void LocalizationText::OnDisable() {
    TranslateOnLanguageChangeControl::OnLanguageChanged.Remove(
        this, &LocalizationText::OnLanguageChanged);
}
void LocalizationText::OnLanguageChanged() {
    if (!_textScript) _textScript = object->Get<Label>();
    ChangeText(LocalizationController::GetSingleText(Key));
}
void LocalizationText::SetKey(const std::string& key) {
    Key = key;
    OnLanguageChanged();
}
void LocalizationText::ChangeText(const std::string& text) {
    if (_textScript) _textScript->SetText(text);
}

void LocalizationForDropdown::OnEnable() {
    if (!_dropdownScript && (_dropdownScript = object->Get<DropDown>()))
        _optionsDefaultTexts = _dropdownScript->options;
    SetTranslation();
    TranslateOnLanguageChangeControl::OnLanguageChanged.Add(
        this, &LocalizationForDropdown::SetTranslation);
}
void LocalizationForDropdown::OnDisable() {
    TranslateOnLanguageChangeControl::OnLanguageChanged.Remove(
        this, &LocalizationForDropdown::SetTranslation);
}
void LocalizationForDropdown::SetTranslation() {
    if (!_dropdownScript) return;
    std::string prefix = "Settings_" + std::string(NameOf(Type)) + "_";
    for (size_t i = 0; i < _optionsDefaultTexts.size(); ++i)
        _dropdownScript->options[i] =
            LocalizationController::GetSingleText(prefix + _optionsDefaultTexts[i]);
    _dropdownScript->ShowOptions();
}
