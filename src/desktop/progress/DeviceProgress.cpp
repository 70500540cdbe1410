/*
 * Puts the session count and the install age that a scenario asks for into the running host's
 * device state, which is saved after each change.
 */
#include "desktop/Progress.h"
#include "engine/DateTime.h"
#include "host/DesktopHost.h"
#include "platform/app/InstallDateHolder.h"

namespace vellicor::desktop {
namespace {

// So many sessions lie behind the player.
const Progress Sessions("Sessions", [](const JsonValue& count) {
    host::Device& device = host::DesktopHost::Running().GetDevice();
    device.State().Sessions = count.To<int>();
    device.SaveState();
});

const Progress DaysSinceInstall("DaysSinceInstall", [](const JsonValue& days) {
    host::Device& device = host::DesktopHost::Running().GetDevice();
    const DateTime date = DateTime::UtcNow().AddDays(-days.To<double>());
    // The device state holds milliseconds, hence the factor of 1000, while InstallDateHolder takes
    // the DateTime itself.
    device.State().InstallDate = date.UnixSeconds() * 1000;
    device.SaveState();
    platform::InstallDateHolder::Store(date);
});

}  // namespace
}  // namespace vellicor::desktop
