#pragma once

#include "core/singleton_behaviour.h"

namespace Orvale {

// Stays for the run, and lets a template's button end it.
class SystemInstall : public SingletonBehaviour<SystemInstall> {
    DESCRIBED(SingletonBehaviour)
public:
    void QuitApplication();

    bool EntitasSystemRunning = false, UseCheat = true;
};

}  // namespace Orvale
