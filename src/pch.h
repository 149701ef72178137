#pragma once

// The game's precompiled header: the engine's, and the game's own headers that most of its files use.
#include "engine/pch.h"

#include "model/game_context.h"
#include "model/player/player.h"
#include "platform/platform.h"
#include "ui/controls/timer_view.h"
#include "ui/motion/ui_transition.h"
#include "ui/popups/popup_manager.h"
