// Shows what the device tells, and tries what it can do. Only for the game's makers.
#pragma once

#include "engine/Component.h"

class Label;

class TorvaneNativeTest : public Component {
public:
    void LoginWithFacebook();
    void LoginWithGoogle();

protected:
    void OnCreate() override;

private:
    Ref<Label> _gamesparksProjectText, _gamesparksStageText, _versionNameText, _buildNrText,
        _packageNameText;
};

namespace Torvane::iOS {

enum class ATTrackingStatus { NOT_DETERMINED, RESTRICTED, DENIED, AUTHORIZED };

// Whether the player lets advertisers follow him. Only one kind of phone asks; here he does.
class iOSTransparency {
public:
    static void RequestTrackingAuthorization();
    static ATTrackingStatus TrackingStatus() { return status; }

    static inline ATTrackingStatus status = ATTrackingStatus::NOT_DETERMINED;
};

}  // namespace Torvane::iOS

class RequestTrackingAuthTest : public Component {
public:
    void RequestTrackingAuth();
    void TrackingStatusCallback(Torvane::iOS::ATTrackingStatus status);
};
