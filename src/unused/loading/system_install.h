#pragma once

#include "core/singleton_behaviour.h"

namespace Orvale {

// Sets the framework's texts up, stays for the run, and lets a template's button end it.
class SystemInstall : public SingletonBehaviour<SystemInstall> {
    DESCRIBED(SingletonBehaviour)
public:
    void QuitApplication();

    bool EntitasSystemRunning = false, UseCheat = true;

private:
    void OnSceneStart() override;
};

}  // namespace Orvale
