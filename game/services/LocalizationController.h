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

    // Falls back to English if the language lacks the text. For an unknown key, the result says so.
    static const std::string& GetSingleText(const std::string& key);
    static const std::string& GetText(const std::string& key, LanguageCodes language);
    static void SetLanguage(LanguageCodes languageCode);  // and updates every text
    static std::string ToUpper(std::string text);         // as the player's language writes it
    // Call when the profile has loaded: applies its language or, if it has none, the device's.
    static void LoadDataFromFile() { mustChoose = true; }
    static LanguageCodes GetLanguageCode();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    static void Use(LanguageCodes code);
    static void ChooseLanguage();
    static inline bool mustChoose = true;
};

// For screens that set their own texts.
class TranslateOnLanguageChangeControl {
public:
    static inline Event<> OnLanguageChanged;
    static void Translate() { OnLanguageChanged.Raise(); }
};

// Shows a translated text in the label of its object.
class LocalizationText : public Component {
public:
    std::string Key;
    Ref<Label> _textScript;

    void SetKey(const std::string& key);  // switches to another text
    void ChangeText(const std::string& text);
    void OnLanguageChanged();

protected:
    void OnEnable() override;
    void OnDisable() override;
    void CheckContent(ContentReport& report) const override;
};

// Translates the options of a drop-down list; their names in the scene are part of the text keys.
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
