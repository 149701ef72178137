#include "scene/quality_manager.h"

#include "engine/render/particles.h"
#include "engine/templates/register_component.h"
#include "foundation/logger.h"

namespace kestrova::scene {

REGISTER_COMPONENT(QualitySetupController)

Quality QualityManager::Choose(const platform::Device& device, bool hasGraphicsCard) {
    if (device.Processors < (hasGraphicsCard ? 2 : 4) || device.MemoryMegabytes <= 500) return Quality::Low;
    if (!hasGraphicsCard || device.Processors < 3 || device.MemoryMegabytes <= 800) return Quality::Medium;
    return Quality::High;
}

void QualityManager::SetQualityLevel(Quality level) {
    switch (level) {
        case Quality::Low: Logger::Log("Setting quality level to low."); break;
        case Quality::Medium: Logger::Log("Setting quality level to medium."); break;
        case Quality::High: Logger::Log("Continue with default quality level (should be high)."); break;
    }
    Rendering::Get().Level = level;
}

void QualitySetupController::FirstFrame() {
    const auto leaveOut = [](const auto& objects) {
        for (const Handle<SceneObject>& each : objects) each->SetActive(false);
    };
    const Quality level = QualityManager::QualityLevel();
    if (level != Quality::High) leaveOut(HighQualityObjects);
    if (level != Quality::Low) return;
    leaveOut(MidQualityObjects);
    for (const Handle<ParticleSystem>& each : Engine::Get().FindAll<ParticleSystem>())
        each->Object().SetActive(false);
}

}  // namespace kestrova::scene
