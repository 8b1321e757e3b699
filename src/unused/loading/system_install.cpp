/*
 * Asks for the localization system at scene start so that its instance exists, and quits half a
 * second of real time after the request.
 */
#include "unused/loading/system_install.h"

#include "engine/core/frame_loop.h"
#include "engine/core/timer.h"
#include "ui/framework/localization/localization_system.h"

namespace Orvale {

DESCRIBE(SystemInstall, EntitasSystemRunning, UseCheat, QuitApplication)

void SystemInstall::OnSceneStart() { PimLibs::LocalizationSystem::Instance(); }
void SystemInstall::QuitApplication() { engine::Timer::AfterReal(0.5f, engine::FrameLoop::Quit, this); }

}  // namespace Orvale
