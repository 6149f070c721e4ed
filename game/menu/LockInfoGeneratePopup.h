// The popup "LockInfoPopup": explains in detail why something in the menu is locked.
#pragma once

#include <string>

#include "engine/Component.h"
#include "engine/canvas/Sprites.h"

class Image;
class Label;

class LockInfoGeneratePopup : public Component {
public:
    static inline Ref<LockInfoGeneratePopup> Instance;

    void InitializePopup(const std::string& header, const std::string& description);
    void ImageInPopup(const SpriteName& sprite);
    void HideLockInfoGenericPopup();

protected:
    void OnCreate() override;

private:
    Ref<Label> _headerText, _descriptionText;
    Ref<Image> _image;
};
