/*
 * Obtains the native games client once and runs sign-ins through it. Each answer passes through
 * OnAnswer, which updates the flags, sends the analytics event and then tells the listeners. Once
 * a sign-in has succeeded, Authenticate raises the event itself, without asking the client or
 * analytics again.
 */
#include "platform/games/JexoGpgs.h"

#include "engine/Application.h"
#include "engine/MainThread.h"
#include "platform/analytics/TalvenorAnalytics.h"
#include "platform/transport/AndroidInvoker.h"

namespace vellicor::platform {

JexoGpgs& JexoGpgs::Instance() {
    return App().Shared<JexoGpgs>();
}

JexoGpgs::JexoGpgs() {
    auto nativeClass = AndroidInvoker::FindClass(IGamesClient::NativeClass);
    auto client = nativeClass->CallStatic<std::shared_ptr<NativeObject>>("Activate", {});
    // Null if the answer is missing or of another type; Authenticate then reports InternalError
    // itself.
    _platform = std::dynamic_pointer_cast<IGamesClient>(client);
    Authenticate("default", false);
}

void JexoGpgs::Authenticate(const std::string& placement, bool isManually) {
    if (_hasSucceeded) return OnGpgsAuthenticated(SignInStatus::Success);
    auto answer = WhileAlive(this, [this, placement](SignInStatus status) { OnAnswer(status, placement); });
    if (_platform) return _platform->Authenticate(isManually, answer);
    // Posted rather than called here, so that this answer too comes after the call, as the
    // client's answers do.
    App().GetMainThread().Post([answer]() mutable { answer(SignInStatus::InternalError); });
}

void JexoGpgs::OnAnswer(SignInStatus status, const std::string& placement) {
    // Both flags are set before the event is raised, so listeners that ask HasAnswered already see
    // true.
    _hasAnswered = true;
    _hasSucceeded = status == SignInStatus::Success;
    GpgsAnalytics::SendAuthAction(status, placement);
    OnGpgsAuthenticated(status);
}

void GpgsAnalytics::SendAuthAction(SignInStatus status, const std::string& placement) {
    TalvenorAnalytics::Create("gpg_auth_action")
        .AddParam("result", std::string_view(GetResultValue(status)))
        .AddParam("placement", placement)
        .Send();
}

const char* GpgsAnalytics::GetResultValue(SignInStatus status) {
    switch (status) {
        case SignInStatus::Success:
            return "success";
        case SignInStatus::InternalError:
            return "error";
        case SignInStatus::Canceled:
            return "canceled";
    }
    return "unknown";
}

}  // namespace vellicor::platform
