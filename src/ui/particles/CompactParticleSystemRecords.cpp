#include "ui/particles/CompactParticleSystemRecords.h"

#include "engine/draw/materials/Materials.h"

namespace {

/// Returns the module. If the values are copied from a record to the particle system, also enables the module.
template <class Module>
Module& EnableIfApplying(Module& module, CompactLink link) {
  if (!link.Records) module.on = true;
  return module;
}

void SyncDrawing(CompactParticleSystem_renderer& record, Drawing& drawing, CompactLink link) {
  constexpr int Trails = 1;
  if (link.Records) {
    record.material = drawing.SharedMaterial();
    record.trailMaterial = drawing.SlotCount() > Trails ? drawing.SharedMaterial(Trails) : nullptr;
    record.sortingOrder = drawing.SortingOrder();
    return;
  }
  drawing.SetSharedMaterial(record.material ? record.material : Materials::Particle());
  if (record.trailMaterial) drawing.SetSharedMaterial(record.trailMaterial, Trails);
  drawing.SetSortingOrder(record.sortingOrder);
}

}  // namespace

void CompactLink::operator()(std::vector<CompactBurst>& kept, std::vector<ParticleBurst>& live) const {
  if (Records)
    kept.resize(live.size());
  else
    live.resize(kept.size());
  for (size_t at = 0; at < kept.size(); ++at) (*this)(kept[at], live[at]);
}

void CompactParticleSystem_ConfigBase::RecordConfig(ParticleSystem& system) { Pair(system, {true}); }

void CompactParticleSystem_ConfigBase::ApplyConfigTo(ParticleSystem& system) { Pair(system, {false}); }

void CompactParticleSystem_MainConfig::Pair(ParticleSystem& system, CompactLink link) {
  auto& module = system.main;
  link(duration, module.duration);
  link(loop, module.loops);
  link(prewarm, module.prewarms);
  link(startDelay, module.startDelay);
  link(startLifetime, module.lifetime);
  link(startSpeed, module.speed);
  link(startSize3D, module.sizePerAxis);
  link(startSize, module.size);
  link(startSizeX, module.sizeX);
  link(startSizeY, module.sizeY);
  link(startSizeZ, module.sizeZ);
  link(startRotation3D, module.rotationPerAxis);
  link(startRotation, module.rotation);
  link(startRotationX, module.rotationX);
  link(startRotationY, module.rotationY);
  link(startRotationZ, module.rotationZ);
  link(randomizeRotationDirection, module.turnsOtherWay);
  link(startColor, module.colour);
  link(gravityModifier, module.gravity);
  link(simulationSpace, module.space);
  link(simulationSpeed, module.timeScale);
  link(useUnscaledTime, module.realTime);
  link(scalingMode, module.scaling);
  link(playOnAwake, module.playsByItself);
  link(maxParticles, module.mostParticles);
  link(emitterVelocityMode, module.emitterVelocity);
  link(useAutoRandomSeed, module.seedsItself);
  if (link.Records || !useAutoRandomSeed) link(randomSeed, module.seed);
}

void CompactParticleSystem_Emssion::Pair(ParticleSystem& system, CompactLink link) {
  auto& module = EnableIfApplying(system.emission, link);
  link(rateOverTime, module.rateOverTime);
  link(rateOverDistance, module.rateOverDistance);
  link(bursts, module.bursts);
}

void CompactParticleSystem_Shape::Pair(ParticleSystem& system, CompactLink link) {
  auto& module = EnableIfApplying(system.shape, link);
  link(shapeType, module.kind);
  link(useMeshMaterialIndex, module.usesMeshMaterial);
  link(meshMaterialIndex, module.meshMaterial);
  link(useMeshColors, module.usesMeshColours);
  link(normalOffset, module.normalOffset);
  link(arc, module.arc);
  link(arcSpread, module.arcSpread);
  link(arcSpeed, module.arcSpeed);
  link(donutRadius, module.donutRadius);
  link(position, module.position);
  link(rotation, module.rotation);
  link(arcMode, module.arcMode);
  link(scale, module.scale);
  link(boxThickness, module.boxThickness);
  link(randomDirectionAmount, module.randomDirection);
  link(sphericalDirectionAmount, module.sphericalDirection);
  link(randomPositionAmount, module.randomPosition);
  link(alignToDirection, module.alignsToDirection);
  link(radius, module.radius);
  link(meshShapeType, module.meshPart);
  link(radiusMode, module.radiusMode);
  link(radiusSpeed, module.radiusSpeed);
  link(radiusThickness, module.radiusThickness);
  link(angle, module.angle);
  link(length, module.length);
  link(radiusSpread, module.radiusSpread);
}

void CompactParticleSystem_VelocityOverLifeTime::Pair(ParticleSystem& system, CompactLink link) {
  auto& module = EnableIfApplying(system.velocity, link);
  link(x, module.x);
  link(y, module.y);
  link(z, module.z);
  link(speedModifier, module.speedFactor);
  link(space, module.space);
}

void CompactParticleSystem_colorBySpeed::Pair(ParticleSystem& system, CompactLink link) {
  auto& module = EnableIfApplying(system.colourBySpeed, link);
  link(color, module.colour);
  link(range, module.speeds);
}

void CompactParticleSystem_colorOverLifetime::Pair(ParticleSystem& system, CompactLink link) {
  auto& module = EnableIfApplying(system.colour, link);
  link(color, module.colour);
}

void CompactParticleSystem_externalForces::Pair(ParticleSystem& system, CompactLink link) {
  auto& module = EnableIfApplying(system.externalForces, link);
  link(multiplier, module.multiplier);
}

void CompactParticleSystem_forceOverLifetime::Pair(ParticleSystem& system, CompactLink link) {
  auto& module = EnableIfApplying(system.force, link);
  link(x, module.x);
  link(y, module.y);
  link(z, module.z);
  link(space, module.space);
  link(randomized, module.randomized);
}

void CompactParticleSystem_inheritVelocity::Pair(ParticleSystem& system, CompactLink link) {
  auto& module = EnableIfApplying(system.inheritVelocity, link);
  link(mode, module.mode);
  link(curve, module.share);
}

void CompactParticleSystem_limitVelocityOverLifetime::Pair(ParticleSystem& system, CompactLink link) {
  auto& module = EnableIfApplying(system.velocityLimit, link);
  link(limitX, module.limitX);
  link(limitY, module.limitY);
  link(limitZ, module.limitZ);
  link(limit, module.limit);
  link(dampen, module.dampen);
  link(separateAxes, module.separateAxes);
  link(space, module.space);
  link(drag, module.drag);
  link(multiplyDragByParticleSize, module.dragBySize);
  link(multiplyDragByParticleVelocity, module.dragBySpeed);
}

void CompactParticleSystem_rotationBySpeed::Pair(ParticleSystem& system, CompactLink link) {
  auto& module = EnableIfApplying(system.rotationBySpeed, link);
  link(x, module.x);
  link(y, module.y);
  link(z, module.z);
  link(separateAxes, module.separateAxes);
  link(range, module.speeds);
}

void CompactParticleSystem_rotationOverLifetime::Pair(ParticleSystem& system, CompactLink link) {
  auto& module = EnableIfApplying(system.rotation, link);
  link(x, module.x);
  link(y, module.y);
  link(z, module.z);
  link(separateAxes, module.separateAxes);
}

void CompactParticleSystem_sizeBySpeed::Pair(ParticleSystem& system, CompactLink link) {
  auto& module = EnableIfApplying(system.sizeBySpeed, link);
  link(size, module.x);
  link(x, module.x);
  link(y, module.y);
  link(z, module.z);
  link(separateAxes, module.separateAxes);
  link(range, module.speeds);
}

void CompactParticleSystem_sizeOverLifetime::Pair(ParticleSystem& system, CompactLink link) {
  auto& module = EnableIfApplying(system.size, link);
  link(size, module.x);
  link(x, module.x);
  link(y, module.y);
  link(z, module.z);
  link(separateAxes, module.separateAxes);
}

void CompactParticleSystem_textureSheetAnimation::Pair(ParticleSystem& system, CompactLink link) {
  auto& module = EnableIfApplying(system.sheet, link);
  if (link.Records) mode = 0;  // the pictures in a texture are always arranged in a grid (mode 0)
  link(frameOverTime, module.frame);
  link(startFrame, module.startFrame);
  link(animation, module.part);
  link(cycleCount, module.cycles);
  link(flipU, module.flipX);
  link(flipV, module.flipY);
  link(uvChannelMask, module.channels);
  link(rowIndex, module.row);
  link(numTilesX, module.tilesX);
  link(numTilesY, module.tilesY);
}

void CompactParticleSystem_renderer::Pair(ParticleSystem& system, CompactLink link) {
  ParticleDrawing& drawing = *system.Object()->GetOrAdd<ParticleDrawing>();
  SyncDrawing(*this, drawing, link);
  auto& module = drawing.look;
  link(renderMode, module.billboard);
  link(normalDirection, module.normalDirection);
  link(picture, module.picture);
  link(sortMode, module.sorting);
  link(sortingFudge, module.sortingBias);
  link(minParticleSize, module.leastSize);
  link(maxParticleSize, module.greatestSize);
  link(alignment, module.alignment);
  link(pivot, module.pivot);
  link(maskInteraction, module.mask);
  link(shadowCastingMode, module.castsShadows);
  link(receiveShadows, module.takesShadows);
  link(motionVectorGenerationMode, module.movesBlur);
  link(cameraVelocityScale, module.cameraSpeedFactor);
  link(velocityScale, module.speedFactor);
  link(lengthScale, module.lengthFactor);
}
