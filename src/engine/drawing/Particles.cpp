/*
 * Simulates particles and builds a quad for each visible one. Every update that isn't paused runs
 * Step, which ages and moves the living particles and, while the system plays, lets EmitDue turn
 * elapsed time, distance and bursts into births. Places and velocities are kept in the space that
 * Space() returns, so births, force fields and geometry must all convert through it. Stopping ends
 * only the births: updates go on until the last particle is gone, and HasEnded makes sure that
 * each end is handled once.
 */
#include "engine/drawing/Particles.h"

#include <numbers>

#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Random.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Renderer.h"

namespace vellicor::engine {

namespace {

constexpr float Degree = std::numbers::pi_v<float> / 180;

// Positive degrees turn counterclockwise where y points up: {1, 0} by 90 becomes {0, 1}.
Vec2 Turned(Vec2 v, float degrees) {
    float c = std::cos(degrees * Degree), s = std::sin(degrees * Degree);
    return {v.x * c - v.y * s, v.x * s + v.y * c};
}

// Each system has its own chance, so that effects don't change what the game draws from the shared one.
struct ParticleSeeds {
    // Goes up by one for each system constructed, so that systems start from different seeds.
    uint64_t Next = 1;
};

// A smooth field of directions.
Vec2 Flow(Vec2 at) {
    // Hashes a grid corner to a fixed value in -1..1. Unsigned arithmetic lets the products wrap
    // and makes negative cells work too.
    auto corner = [](int x, int y) {
        auto n = static_cast<uint32_t>(x) * 374761393u + static_cast<uint32_t>(y) * 668265263u;
        n = (n ^ (n >> 13)) * 1274126177u;
        return static_cast<float>((n ^ (n >> 16)) & 0xFFFF) / 32767.5f - 1;
    };
    // Blends the values of a cell's four corners. The smoothed weights are flat at the cell's
    // borders, so the flow has no kinks there; a quarter of the way across weighs about 0.16.
    auto field = [&](float x, float y) {
        float cellX = std::floor(x), cellY = std::floor(y);
        float u = x - cellX, v = y - cellY;
        u = u * u * (3 - 2 * u);
        v = v * v * (3 - 2 * v);
        int i = static_cast<int>(cellX), j = static_cast<int>(cellY);
        return Lerp(Lerp(corner(i, j), corner(i + 1, j), u), Lerp(corner(i, j + 1), corner(i + 1, j + 1), u), v);
    };
    // The second component reads the same field at a distant place, otherwise both would be equal
    // and the flow would only run diagonally.
    return {field(at.x, at.y), field(at.x + 31.7f, at.y + 17.3f)};
}

const std::shared_ptr<Texture>& SoftDot() {
    struct OneDot {
        std::shared_ptr<Texture> Picture;
        OneDot() {
            constexpr int size = 32;
            std::vector<uint8_t> pixels;
            for (int y = 0; y < size; ++y) {
                for (int x = 0; x < size; ++x) {
                    Vec2 from{(static_cast<float>(x) + 0.5f) / size * 2 - 1,
                              (static_cast<float>(y) + 0.5f) / size * 2 - 1};
                    // Fades to nothing at the inscribed circle, so the square's corners stay
                    // clear.
                    float alpha = Clamp01(1 - from.Length());
                    pixels.push_back(static_cast<uint8_t>(alpha * alpha * (3 - 2 * alpha) * 255));
                }
            }
            Picture = Texture::FromData(size, size, TextureFormat::Alpha8, pixels);
        }
    };
    return App().Shared<OneDot>().Picture;
}

}  // namespace

// Places and velocities are in the space of Space(). Chance is drawn once at birth, so a value
// between two limits keeps its position between them for the particle's whole life.
struct Particles::Living {
    struct One {
        Vec2 Place, Velocity;
        float Age, Life, Size, Turn, Chance;
        Color32 Colour;
        int Picture;
    };
    std::vector<One> All;
    Random Chance{App().Shared<ParticleSeeds>().Next++};
    float Due = 0;  // parts of births that are still to come
    Vec2 LastPlace;
    bool HasLastPlace = false;
    float Flowed = 0;
    // Starts as true, so a system that never emitted doesn't report an end.
    bool HasEnded = true;
};

// The constructor and destructor are defined here because unique_ptr needs the complete Living,
// which the header only declares.
Particles::Particles() : _living(std::make_unique<Living>()) {}
Particles::~Particles() = default;

// ---- Control ----

template <class Call>
void Particles::Each(bool withChildren, Call call) {
    // Without a node there are no children to search, so the call goes to this system alone.
    if (!withChildren || !GetNode()) return call(*this);
    for (Particles* system : GetNode()->GetAllInChildren<Particles>(true)) call(*system);
}

void Particles::Play(bool withChildren) {
    Each(withChildren, [](Particles& system) {
        if (system._state == State::Playing) return;
        // A paused system resumes where it was. A stopped one starts over but keeps the particles
        // that still live; forgetting the last place keeps movement in the meantime from causing
        // births by distance.
        if (system._state == State::Stopped) {
            system._time = 0;
            system._living->Due = 0;
            system._living->HasLastPlace = false;
        }
        system._state = State::Playing;
        system._living->HasEnded = false;
        system.MarkGeometryDirty();
    });
}

void Particles::Pause(bool withChildren) {
    Each(withChildren, [](Particles& system) {
        if (system._state == State::Playing) system._state = State::Paused;
    });
}

void Particles::Stop(bool withChildren) {
    Each(withChildren, [](Particles& system) { system._state = State::Stopped; });
}

void Particles::StopAndClear(bool withChildren) {
    Stop(withChildren);
    Clear(withChildren);
}

void Particles::Clear(bool withChildren) {
    Each(withChildren, [](Particles& system) {
        system._living->All.clear();
        system.MarkGeometryDirty();
    });
}

bool Particles::IsAlive(bool withChildren) const {
    bool alive = false;
    // Each isn't const, but the call only reads the systems.
    const_cast<Particles*>(this)->Each(withChildren, [&](const Particles& system) {
        alive = alive || system._state != State::Stopped || !system._living->All.empty();
    });
    return alive;
}

int Particles::Count() const {
    return static_cast<int>(_living->All.size());
}

void Particles::OnEnabled() {
    SortedDrawable::OnEnabled();
    if (PlaysAtOnce) Play(false);
}

void Particles::OnDisabled() {
    SortedDrawable::OnDisabled();
    // Play treats the system as stopped afterwards, so playing it again begins at time zero.
    _state = State::Stopped;
    _living->All.clear();
    _living->HasEnded = true;  // when it comes back, nothing ends that nobody saw
}

void Particles::OnUpdate() {
    Living& living = *_living;
    // An empty, stopped system still needs one more pass while HasEnded is false, to handle its
    // end.
    if (_state == State::Stopped && living.All.empty() && living.HasEnded) return;
    if (_state != State::Paused) {
        const Clock& clock = App().GetClock();
        Step((UnscaledTime ? clock.UnscaledDeltaTime() : clock.DeltaTime()) * Speed);
    }
    // Even a paused one moves with its node.
    MarkGeometryDirty();
    if (_state != State::Stopped || !living.All.empty() || living.HasEnded) return;
    // Set before anything else runs: if a listener of Ended calls Play, that clears the flag
    // again, and setting it later would lose the next end.
    living.HasEnded = true;
    switch (End) {
        case ParticlesEnd::Stay:
            break;
        case ParticlesEnd::Disable:
            GetNode()->SetActive(false);
            break;
        case ParticlesEnd::Destroy:
            GetNode()->Destroy();
            break;
    }
    Ended();
}

// ---- Births ----

// From the space in which the particles live to the world: what is left of the node's transform.
Transform3 Particles::Space() const {
    if (InWorldSpace) return {};
    return EmitterSpace();
}

Transform3 Particles::EmitterSpace() const {
    const Node& node = *GetNode();
    if (Scaling == ParticleScaling::Hierarchy) return node.World();
    // For an unrotated node of scale 2 under a parent of scale 3, Hierarchy gives 6, Local 2 and
    // Shape 1. With Shape, PlaceBirth applies the world scale to the place alone.
    Vec3 scale = Scaling == ParticleScaling::Local ? node.Scale() : Vec3{1, 1, 1};
    return Transform3::Of(node.WorldPosition(), node.WorldRotation(), scale);
}

// Works in the emitter's space. A Point, or a Sprite shape without a sprite, leaves `place` as it
// came, so the caller must pass it zeroed, as Emit does.
void Particles::PlaceBirth(Vec2& place, Vec2& direction) {
    Random& chance = _living->Chance;
    direction = Turned({1, 0}, chance.Range(0.0f, 360.0f));
    switch (Shape) {
        case ParticleShape::Point:
            break;
        case ParticleShape::Circle: {
            direction = Turned({1, 0}, chance.Range(0.0f, ShapeArc));
            float inner = 1 - Clamp01(ShapeThickness);
            // The root spreads births evenly over the area instead of crowding them at the middle.
            // Thickness 0.5 gives an inner radius of 0.5; a chance of 0.5 then gives the root of
            // 0.625, about 0.79 of the radius.
            place = direction * (ShapeRadius * std::sqrt(Lerp(inner * inner, 1, chance.Value())));
            break;
        }
        case ParticleShape::Cone: {
            // One number sets both place and angle, so the paths fan out: side 1 starts at the
            // right end and leans right by the full angle.
            float side = chance.Range(-1.0f, 1.0f);
            place = {side * ShapeRadius, 0};
            direction = Turned({0, 1}, -side * ShapeAngle);
            break;
        }
        case ParticleShape::Box:
            place = {chance.Range(-0.5f, 0.5f), chance.Range(-0.5f, 0.5f)};
            direction = {0, 1};
            break;
        case ParticleShape::Edge:
            place = {chance.Range(-1.0f, 1.0f) * ShapeRadius, 0};
            direction = {0, 1};
            break;
        case ParticleShape::Sprite: {
            if (!ShapeSprite) break;
            Area bounds = ShapeSprite->FrameBounds();
            // Tries random places until one is opaque enough. The limit keeps a nearly clear
            // sprite from holding up the frame; after the last attempt its place is used anyway.
            constexpr int attempts = 12;
            for (int i = 0; i < attempts; ++i) {
                place = bounds.Min() + bounds.Size() * Vec2{chance.Value(), chance.Value()};
                if (ShapeSprite->AlphaAt(place) > 0.5f) break;
            }
            break;
        }
    }
    // The order matters: scale, then turn, then shift. The direction is only turned, so the
    // shape's scale doesn't change the speed.
    place = Turned(place * ShapeScale.XY(), ShapeRotation.z) + ShapePosition.XY();
    direction = Turned(direction, ShapeRotation.z);
    if (Scaling == ParticleScaling::Shape) place = place * GetNode()->WorldScale().XY();
}

void Particles::Emit(int count) {
    Living& living = *_living;
    Random& chance = living.Chance;
    float time = Duration > 0 ? std::fmod(_time, Duration) / Duration : 0;
    // Births beyond MaxCount are dropped, not postponed.
    for (; count > 0 && static_cast<int>(living.All.size()) < MaxCount; --count) {
        Living::One one{};
        Vec2 direction;
        PlaceBirth(one.Place, direction);
        one.Velocity = direction * StartSpeed.At(time, chance.Value());
        one.Life = Lifetime.At(time, chance.Value());
        one.Size = StartSize.At(time, chance.Value());
        one.Turn = StartRotation.At(time, chance.Value());
        one.Chance = chance.Value();
        // Both gradients are read at the same position, and a separate chance then blends the two
        // colours.
        float hue = RandomStartColor ? chance.Value() : time;
        Color color = StartColor.At(hue);
        if (!StartColorTo.Empty()) color = Lerp(color, StartColorTo.At(hue), chance.Value());
        one.Colour = color;
        if (!Sprites.empty() && !PlaysSprites) one.Picture = chance.Range(0, static_cast<int>(Sprites.size()));
        // World particles take the emitter's transform once, at birth, and ignore its later
        // movement. Size is scaled here too, since Space() has no scale left for BuildGeometry to
        // apply.
        if (InWorldSpace) {
            Transform3 emitter = EmitterSpace();
            one.Place = emitter.Point(one.Place).XY();
            one.Velocity = emitter.Direction(one.Velocity).XY();
            float scale = emitter.Scale().x;
            one.Size *= scale;
        }
        // Age is divided by Life later, so a particle without life must not get in.
        if (one.Life > 0) living.All.push_back(one);
    }
    // Lets a stopped system that emits by hand be updated, and its end be reported.
    living.HasEnded = false;
    MarkGeometryDirty();
}

void Particles::Emit(const Birth& birth) {
    size_t before = _living->All.size();
    Emit(1);
    // Nothing was added if the system is full or the life came out as zero; back() would then be
    // another particle or none at all.
    if (_living->All.size() == before) return;
    Living::One& one = _living->All.back();
    one.Place = birth.Position.XY();
    one.Velocity = birth.Velocity.XY();
    one.Colour = birth.Colour;
    if (birth.Size > 0) one.Size = birth.Size;
    if (birth.Life > 0) one.Life = birth.Life;
}

// Births of the time from `_time` on, which is counted without the delay.
void Particles::EmitDue(float from, float to) {
    Living& living = *_living;
    // During the delay LastPlace isn't recorded, so movement before the start brings no births.
    if (to <= 0) return;
    from = std::max(0.0f, from);
    // Position within the cycle: 7 seconds at a duration of 5 gives 0.4.
    float time = Duration > 0 ? std::fmod(from, Duration) / Duration : 0;
    Vec2 place = GetNode()->WorldPosition().XY();
    if (living.HasLastPlace && (Loops || from < Duration)) {
        living.Due += Distance(living.LastPlace, place) * RateOverDistance.At(time, living.Chance.Value());
    }
    living.LastPlace = place;
    living.HasLastPlace = true;
    // A system that doesn't loop only counts time up to its duration: a step from 4.9 to 5.1 with
    // duration 5 counts 0.1 seconds.
    float end = Loops ? to : std::min(to, Duration);
    living.Due += std::max(0.0f, end - from) * RateOverTime.At(time, living.Chance.Value());
    // The fraction is carried over, so low rates work at any frame rate. At 10 a second and steps
    // of 0.016, Due grows by 0.16; the seventh step reaches 1.12, which emits one and leaves 0.12.
    int whole = static_cast<int>(living.Due);
    living.Due -= static_cast<float>(whole);
    if (whole > 0) Emit(whole);

    for (const ParticleBurst& burst : Bursts) {
        // Begins with the cycle that contains `from`, so a long-running system doesn't walk
        // through all its past cycles.
        float cycle = Loops && Duration > 0 ? std::floor(from / Duration) * Duration : 0;
        for (; cycle <= to && (Loops || cycle == 0); cycle += std::max(Duration, 0.01f)) {
            for (int i = 0; burst.Cycles == 0 || i < burst.Cycles; ++i) {
                // The least interval makes `at` grow past the duration, which is what ends the
                // loop when Cycles is 0.
                float at = burst.Time + static_cast<float>(i) * std::max(0.001f, burst.Interval);
                if (at > Duration) break;
                // The start counts and the end doesn't. The next step starts where this one ended,
                // so a burst exactly on the border fires once, and a burst at time 0 isn't missed.
                if (cycle + at >= from && cycle + at < to) {
                    Emit(RoundToInt(burst.Count.At(0, living.Chance.Value())));
                }
            }
            if (!Loops) break;
        }
    }
}

// ---- Life ----

void Particles::ApplyForceFields(float seconds) {
    for (const Ref<ParticleForceField>& field : ForceFields) {
        if (!field || !field->IsActive()) continue;
        // Goes from the particles' space through the world into the field's, where Push expects
        // its arguments.
        const Transform3 toField = field->GetNode()->World().Inverse() * Space(), back = toField.Inverse();
        for (Living::One& one : _living->All) {
            const Vec2 place = toField.Point(one.Place).XY(), velocity = toField.Direction(one.Velocity).XY();
            // Only the change is carried back, so a particle outside the radius, whose velocity
            // Push returns as it was, gains nothing.
            one.Velocity += back.Direction(field->Push(place, velocity, seconds) - velocity).XY();
        }
    }
}

// Existing particles move before new ones are born, so a newborn isn't aged in the step that
// creates it.
void Particles::Step(float seconds) {
    ApplyForceFields(seconds);
    Living& living = *_living;
    living.Flowed += seconds * NoiseScroll;
    // Down and the forces are the world's.
    Quat turn = InWorldSpace ? Quat() : GetNode()->WorldRotation().Inverse();
    constexpr float earth = 9.81f;
    float time = Duration > 0 ? std::fmod(std::max(0.0f, _time), Duration) / Duration : 0;
    size_t kept = 0;
    for (Living::One& one : living.All) {
        one.Age += seconds;
        if (one.Age >= one.Life) continue;
        float age = one.Age / one.Life;
        Vec2 pull{ForceX.At(age, one.Chance), ForceY.At(age, one.Chance) - earth * Gravity.At(time, one.Chance)};
        one.Velocity += (turn * Vec3(pull)).XY() * seconds;
        // Exponential decay gives the same loss for one long step as for several short ones: with
        // Drag 1 about 37% is left after a second.
        if (Drag > 0) one.Velocity *= std::exp(-Drag * seconds);
        // These additions last for this step only. They don't build up in the stored velocity, and
        // the direction and stretch in BuildGeometry don't include them.
        Vec2 velocity = one.Velocity + Vec2{VelocityX.At(age, one.Chance), VelocityY.At(age, one.Chance)};
        if (!Radial.IsZero() || !Orbital.IsZero()) {
            float distance = one.Place.Length();
            Vec2 out = distance > 1e-5f ? one.Place / distance : Vec2{};
            velocity += out * Radial.At(age, one.Chance);
            // The vector is as long as the distance from the middle, which makes Orbital an
            // angular speed in radians a second, while Radial is in units a second.
            velocity += Vec2{-one.Place.y, one.Place.x} * Orbital.At(age, one.Chance);
        }
        if (!NoiseStrength.IsZero()) {
            // Chance shifts each particle to another part of the field, so neighbours don't all
            // drift alike; Flowed moves the field over time.
            Vec2 at = one.Place * NoiseFrequency + Vec2{one.Chance * 8, living.Flowed};
            velocity += Flow(at) * NoiseStrength.At(age, one.Chance);
        }
        one.Place += velocity * seconds;
        one.Turn += SpinOverLife.At(age, one.Chance) * seconds;
        // Moves survivors down over the dead in place and in order. `kept` never passes the
        // particle being read, so nothing unread is overwritten.
        living.All[kept++] = one;
    }
    living.All.resize(kept);
    if (_state != State::Playing) return;
    float from = _time - StartDelay;
    _time += seconds;
    EmitDue(from, _time - StartDelay);
    // A system that doesn't loop counts as playing until its last particle has died; OnUpdate then
    // handles the end in the same pass.
    if (!Loops && _time - StartDelay >= Duration && living.All.empty()) _state = State::Stopped;
}

// ---- Looks ----

Texture* Particles::MainTexture() const {
    // The soft dot is used only when the material has no texture of its own.
    return MaterialInUse()->MainTexture() ? nullptr : SoftDot().get();
}

const std::shared_ptr<Material>& Particles::DefaultMaterial() const {
    return App().GetRenderer().ParticleMaterial();
}

void Particles::BuildGeometry(Mesh& mesh) {
    Transform3 space = Space();
    // Without a main camera there is no size to compare with, so the limit is off.
    Camera* camera = MaxViewSize > 0 ? Camera::Main() : nullptr;
    float largest = camera ? camera->ViewSize().y * MaxViewSize : 0;
    float scale = space.Scale().x;
    for (const Living::One& one : _living->All) {
        float age = one.Age / one.Life;
        Color32 colour = one.Colour;
        if (!ColorOverLife.Empty()) colour = Color(colour) * ColorOverLife.At(age);
        const Sprite* sprite = nullptr;
        if (!Sprites.empty()) {
            auto count = static_cast<float>(Sprites.size());
            size_t index = PlaysSprites ? static_cast<size_t>(age * count) : static_cast<size_t>(one.Picture);
            // The list may have become shorter since birth, so the index is limited. When playing,
            // age 0.6 with four sprites gives 2.4 and shows index 2.
            sprite = Sprites[std::min(index, Sprites.size() - 1)].get();
            if (!sprite || sprite->IsDestroyed()) continue;
            // A part begins only where the texture changes, so consecutive particles whose sprites
            // share a texture stay in one part.
            if (mesh.Parts.empty() || mesh.Parts.back().Picture != sprite->GetTexture()) {
                mesh.Parts.push_back({static_cast<uint32_t>(mesh.Triangles.size()), sprite->GetTexture(), nullptr});
            }
        }
        Vec2 center = space.Point(one.Place).XY();
        float size = one.Size * SizeOverLife.At(age, one.Chance) * scale;
        if (largest > 0) size = std::min(size, largest);
        Vec2 flight = space.Direction(one.Velocity).XY();
        float speed = flight.Length();
        float turn = one.Turn;
        // Turns the quad's right side towards the flight. A particle at rest has no direction and
        // keeps its own turn.
        if ((FacesFlight || Stretch != 0) && speed > 1e-5f) turn += std::atan2(flight.y, flight.x) / Degree;
        // A sprite keeps its shape: its longer side has the size.
        Vec2 half{size / 2, size / 2};
        Area uv{0, 0, 1, 1};
        if (sprite) {
            Vec2 shape = sprite->Frame().Size();
            // A 64 by 32 frame at size 2 gets halves of 1 and 0.5.
            half = half * shape / std::max(shape.x, shape.y);
            uv = sprite->FrameInTexture();
        }
        // Half is added on each side: speed 10 and Stretch 0.1 lengthen the quad by 1 in all.
        half.x += speed * Stretch / 2;
        Vec2 right = Turned({half.x, 0}, turn), up = Turned({0, half.y}, turn);
        // Mesh::AddQuad takes upright areas only, so the turned corners are added here in the same
        // order.
        int first = mesh.AddVertex(center - right - up, colour, uv.Min());
        mesh.AddVertex(center - right + up, colour, {uv.x, uv.MaxY()});
        mesh.AddVertex(center + right + up, colour, uv.Max());
        mesh.AddVertex(center + right - up, colour, {uv.MaxX(), uv.y});
        mesh.AddTriangle(first, first + 1, first + 2);
        mesh.AddTriangle(first + 2, first + 3, first);
    }
}

}  // namespace vellicor::engine
