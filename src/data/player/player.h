#pragma once

class PlayerModel;

// Who plays here. There always is one: an empty one until the first login.
PlayerModel& Player();
