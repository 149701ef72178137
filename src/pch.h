#pragma once

// The same for the game, whose files use all of the engine's header.
#include "engine/pch.h"

#include "model/game_context.h"
#include "model/player/player.h"
#include "platform/platform.h"
#include "ui/controls/timer_view.h"
#include "ui/motion/ui_transition.h"
#include "ui/popups/popup_manager.h"
