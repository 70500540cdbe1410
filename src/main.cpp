#include <GLES3/gl3.h>

#include "engine/platform/Window.h"

int main() {
    using namespace vellicor::engine;
    Window window(DeviceProfile::Named("phone"), false);
    for (WindowEvent event;;) {
        while (window.Next(event)) {
            if (event.What == WindowEvent::Kind::Quit) return 0;
        }
        glClearColor(0.984f, 0.961f, 0.918f, 1);
        glClear(GL_COLOR_BUFFER_BIT);
        window.Present();
        window.WaitForNextFrame();
    }
}
