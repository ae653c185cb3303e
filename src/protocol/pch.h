// Precompiled for every source file from here upwards, and for the local realm: what most of them
// include of the engine's core and of the protocol. Only what hardly changes.
#pragma once

#include "platform/core/clock.h"
#include "platform/core/ordered_map.h"
#include "platform/core/task.h"
#include "platform/pch.h"
#include "platform/text/format.h"
#include "protocol/messages/message.h"
#include "protocol/sync/by_players.h"
#include "protocol/sync/sync_containers.h"
#include "protocol/sync/sync_object.h"
#include "protocol/sync/sync_table.h"
#include "protocol/sync/sync_values.h"
#include "protocol/wire/fb_encode.h"
#include "protocol/wire/field_writer.h"
#include "protocol/wire/messages.h"
#include "protocol/wire/msg_decode.h"
