#include "effects/beams/laser_effect.h"

namespace Orvale {

using namespace engine;

DESCRIBE(LaserEffect, _laserMesh, _spaxParticles, _enviromentHit, _zombieHit, _burnsFireFx, _fireCyclone,
         _burningTrail)

void LaserEffect::StartAction(Vec3 begin, Vec3 end, bool isHitZomebie) {
    Follow(begin, end);
    const Rotation back = Rotation::Look(begin - end);
    const auto playAtEnd = [&](const Ref<ParticleSystem>& particles, bool looksBack) {
        if (!particles) return;
        particles->Object().SetActive(true);
        particles->Object().SetPlace(end, looksBack ? back : particles->Turn());
        particles->Play();
    };
    playAtEnd(_spaxParticles, /*looksBack=*/true);
    playAtEnd(_burnsFireFx, /*looksBack=*/false);
    if (_burningTrail) _burningTrail->SetPosition(end);
    if (_fireCyclone) _fireCyclone->SetPlace(begin, back);
    if (_enviromentHit && _zombieHit)
        playAtEnd(isHitZomebie ? _zombieHit : _enviromentHit, /*looksBack=*/true);
}

void LaserEffect::Follow(Vec3 begin, Vec3 end) {
    _endPos = end;
    _laserMesh->SetPoints({begin, end});
}

void LaserEffect::StopAction() {
    _laserMesh->SetPoints({});
    for (const auto& particles : {_enviromentHit, _zombieHit, _burnsFireFx})
        if (particles) particles->Stop();
}

void LaserEffect::OnEnable() { StopAction(); }

}  // namespace Orvale
