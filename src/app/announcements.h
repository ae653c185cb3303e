#pragma once

class Component;

// What features tell the player whatever screen is open: who has risen, what is finished, who has
// won. They do so as long as `game` lives.
void AnnounceNews(Component& game);
