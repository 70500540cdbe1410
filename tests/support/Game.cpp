#include "tests/support/Game.h"

#include "app/Start.h"
#include "host/DesktopHost.h"

namespace vellicor::tests {

void BeginGame() {
    host::DesktopHost::Start();
    app::Start();
}

}  // namespace vellicor::tests
