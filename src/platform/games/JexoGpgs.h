#pragma once

#include "engine/Event.h"
#include "platform/games/IGamesClient.h"

namespace vellicor::platform {

// The sign-in to the device's games service. The first use starts a silent sign-in, and every result is reported.
class JexoGpgs : public Object {
public:
    static JexoGpgs& Instance();
    JexoGpgs();  // only Instance calls this

    // The placement tells analytics who asks. After a success in this run, the event is raised at once.
    void Authenticate(const std::string& placement, bool isManually);
    bool IsAuthenticated() { return _platform && _platform->IsAuthenticated(); }
    bool HasAnswered() const { return _hasAnswered; }     // for listeners that may come after the first result
    IGamesClient* Platform() { return _platform.get(); }  // null on a device without a games service

    Event<SignInStatus> OnGpgsAuthenticated;

private:
    void OnAnswer(SignInStatus status, const std::string& placement);

    std::shared_ptr<IGamesClient> _platform;
    bool _hasSucceeded = false;
    bool _hasAnswered = false;
};

struct GpgsAnalytics {
    static void SendAuthAction(SignInStatus status, const std::string& placement);
    static const char* GetResultValue(SignInStatus status);
};

}  // namespace vellicor::platform
