#pragma once

#include "app/game_flow.h"

// The state Init, from the first picture to the choice of a sign-in: newer content, tables and
// texts, the list of servers. Then, beside the sign-in, what the chosen server tells everybody: bad
// words, news and packs on sale.
class Startup : public Component {
 public:
  static void GameInit(GameFlow& game, GSMachine::StateEvent event);
  Task ReadServerList();
  void FindServersAnew();  // reads the list again, in the background

 private:
  Task InitFlow();
  Task LoadGameData();
  Task CheckServerStatus();
  Task LoadServerDocuments();
  Task CheckUpdateChatFilter();
  Task CheckNews();
  Task LoadPaymentInfo();

  GameFlow& game_ = GameFlow::Instance();
  bool game_data_loaded_ = false;
  TaskHandle documents_, servers_;
};
