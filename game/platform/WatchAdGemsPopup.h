// The popup "AdGemsPopup", which offers gems for watching a video.
#pragma once

#include <string>

#include "engine/Component.h"
#include "engine/canvas/Sprites.h"

class CanvasGroup;
class Image;
class Label;

class WatchAdGemsPopup : public Component {
public:
    static inline Ref<WatchAdGemsPopup> Instance;

    void InitializeAdGemsPopup(const std::string& header, const std::string& description,
                               const std::string& button);
    void ImageInPopup(const SpriteName& sprite);
    void Hide();
    void HideWatchAdGemsPopup();

protected:
    void OnCreate() override;

private:
    Ref<Label> _headerText, _descriptionText, _buttonText;
    Ref<Image> _image;
    Ref<CanvasGroup> _thisCanvasGroup;
};
