// The game's texts in the player's language.
#pragma once

#include <string>

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/Object.h"
#include "game/Enumerations.h"

class DropDown;
class Label;

class LocalizationController : public Component {
public:
    static inline LanguageCodes Language = LanguageCodes::EN;

    // In English where the language lacks it; a key without a text says so.
    static const std::string& GetSingleText(const std::string& key);
    static const std::string& GetText(const std::string& key, LanguageCodes language);
    static void SetLanguage(LanguageCodes languageCode);  // and every text follows
    // The profile has been loaded: its language counts, or else the device's, as at the start.
    static void LoadDataFromFile() { mustChoose = true; }
    static LanguageCodes GetLanguageCode();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    static void Use(LanguageCodes code);
    static void StoreChoice();
    static inline bool mustChoose = true;
};

// For screens that write their own texts.
class TranslateOnLanguageChangeControl {
public:
    static inline Event<> OnLanguageChanged;
    static void Translate() { OnLanguageChanged.Raise(); }
};

// Fills the label of its object.
class LocalizationText : public Component {
public:
    std::string Key;
    Ref<Label> _textScript;

    void Say(const std::string& key);  // from now on
    void ChangeText(const std::string& text);
    void OnLanguageChanged();

protected:
    void OnEnable() override;
    void OnDisable() override;
    void CheckContent(ContentReport& report) const override;
};

// Translates the options of a list; what they say in the scene is a part of their keys.
class LocalizationForDropdown : public Component {
public:
    DropDownType Type = DropDownType::Quality;
    void SetTranslation();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Ref<DropDown> _dropdownScript;
    std::vector<std::string> _optionsDefaultTexts;
};
