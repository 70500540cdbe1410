#include "engine/drawing/Particles.h"

namespace vellicor::engine {

struct Particles::Living {};

Particles::Particles() = default;
Particles::~Particles() = default;
void Particles::Play(bool withChildren) {
    _state = State::Playing;
}
void Particles::Pause(bool withChildren) {
    _state = State::Paused;
}
void Particles::Stop(bool withChildren) {
    _state = State::Stopped;
}
void Particles::StopAndClear(bool withChildren) {
    _state = State::Stopped;
}
void Particles::Clear(bool withChildren) {}
bool Particles::IsAlive(bool withChildren) const {
    return false;
}
void Particles::Simulate(float seconds, bool withChildren) {}
int Particles::Count() const {
    return 0;
}
void Particles::Emit(int count) {}
void Particles::Emit(const Birth& birth) {}
void Particles::OnUpdate() {}
void Particles::OnEnabled() {
    SortedDrawable::OnEnabled();
}
void Particles::OnDisabled() {
    SortedDrawable::OnDisabled();
}
void Particles::BuildGeometry(Mesh& mesh) {}
std::shared_ptr<Texture> Particles::MainTexture() const {
    return nullptr;
}

}  // namespace vellicor::engine
