// Precompiled for every source file from here upwards: what most screens include. Only what hardly
// changes.
#pragma once

#include <ranges>

#include "framework/common_ui/dialog_anim.h"
#include "framework/table_view.h"
#include "framework/ui_controller.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "platform/core/world.h"
#include "platform/ui/button.h"
#include "platform/ui/canvas.h"
#include "platform/ui/image.h"
#include "platform/ui/input_field.h"
#include "platform/ui/label.h"
#include "platform/ui/scroll_view.h"
#include "platform/ui/slider.h"
#include "platform/ui/toggle.h"
#include "platform/view/bind.h"
#include "protocol/pch.h"
