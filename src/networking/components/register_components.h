#pragma once

namespace kestrova::networking {

class ComponentContainer;
struct ServerAccess;

/// Makes everybody who talks to the game server for a feature. `server` must outlive them.
void RegisterComponents(ComponentContainer& components, ServerAccess& server);

}  // namespace kestrova::networking
