#include "engine/ui/canvas_particles.h"

#include "engine/core/time.h"
#include "engine/render/painter.h"
#include "engine/ui/palette.h"

namespace engine {

DESCRIBE(CanvasParticles, picture, text, life, size, scale, angle, burst, rate, playOnEnable, realTime,
         around, fillsBox, speed, drift, tilt, growth, fade, Play, Stop, Clear)

void CanvasParticles::Play() {
    isPlaying = true;
    // A box that has just been switched on has no size yet, so its burst waits for the next frame.
    if (fillsBox)
        due += static_cast<float>(burst);
    else
        Emit(burst);
}

void CanvasParticles::Emit(int count) {
    if (fillsBox) around = Box().Size() / 2;
    for (int i = 0; i < count; ++i) {
        const Vec2 place{random.Range(-around.x, around.x), random.Range(-around.y, around.y)};
        const Vec2 ownSpeed = random.InsideUnitCircle() * speed;
        particles.push_back({.place = origin + place,
                             .speed = ownSpeed + drift,
                             .size = size * scale,
                             .angle = angle + random.Range(-tilt, tilt),
                             .age = 0});
    }
}

void CanvasParticles::SetAround(Vec2 halfSize) { around = halfSize; }

void CanvasParticles::SetRate(float perSecond) { rate = perSecond; }
void CanvasParticles::SetWind(Vec2 next) { wind = next; }

void CanvasParticles::OnEnable() {
    ColouredWidget::OnEnable();
    if (playOnEnable) Play();
}

void CanvasParticles::OnDisable() {
    Stop();
    Clear();
}

void CanvasParticles::OnFrame() {
    const float passed = realTime ? Time::UnscaledDelta() : Time::Delta();
    for (Particle& particle : particles) {
        particle.age += passed;
        particle.place += (particle.speed + wind) * passed;
    }
    std::erase_if(particles, [this](const Particle& particle) { return particle.age >= life; });
    if (!isPlaying) return;
    due += rate * passed;
    for (; due >= 1; --due) Emit(1);
}

void CanvasParticles::Paint(Painter& painter, const Rect&) const {
    for (const Particle& particle : particles) {
        const float partOfLife = particle.age / life, grown = growth.At(partOfLife), half = particle.size / 2;
        const auto kept = painter.Keep();
        painter.Place(
            Matrix::Place(Vec3(particle.place), Rotation::Euler({0, 0, particle.angle}), {grown, grown, 1}));
        painter.Fade(Clamp01(fade.At(partOfLife)));
        if (picture) {
            const float height = particle.size * picture->Size().y / picture->Size().x;
            painter.Image(*picture, {-half, -height / 2, particle.size, height}, colour);
        } else if (!text.empty()) {
            const TextStyle style{
                .size = particle.size, .slanted = true, .colour = colour, .edge = particle.size / 12};
            // The baseline lies below the particle's place, so that the letters are centred on this place.
            painter.Text(text, {0, -particle.size / 3}, style, TextAlign::Centre);
        } else {
            painter.Disc({}, half, colour);
        }
    }
}

}  // namespace engine
