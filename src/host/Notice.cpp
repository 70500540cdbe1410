#include "host/Notice.h"

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/Routine.h"

namespace vellicor::host {

namespace {

void Open(const std::string& title, const std::string& text) {
    LogInfo(title + ": " + text);
    App().FocusChanged(false);
}

Routine CloseAfter(double seconds, Notice::Closed closed) {
    co_await WaitReal(seconds);
    App().FocusChanged(true);
    if (closed) closed();
}

}  // namespace

void Notice::Show(const std::string& title, const std::string& text) {
    ShowFor(0, title, text, {});
}

void Notice::ShowFor(double seconds, const std::string& title, const std::string& text, Closed closed) {
    Open(title, text);
    App().GetRoutines().Start(CloseAfter(seconds, std::move(closed)));
}

}  // namespace vellicor::host
