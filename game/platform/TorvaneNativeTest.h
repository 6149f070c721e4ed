// Shows what the device reports, and tries out what it can do. For developers only.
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

// Whether the player allows ad tracking. Only some phones ask; here it is always allowed.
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
