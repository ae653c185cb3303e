/*
 * Copies the given id as text, then shows a toast at the world position of the component passed
 * in.
 */
#include "framework/kit/copy_id.h"

#include "data/texts.h"
#include "framework/common_ui/game_ui.h"
#include "framework/string_helper.h"
#include "platform/core/object.h"

void CopyPlayerId(const std::string& userId, const Component& beside) {
  ZorunUtils::CopyText(userId);
  GameUI::Instance().ShowToast(GameAssets::GetExtraText("copy_player_id"),
                               beside.GetObject().Place().WorldPosition());
}
