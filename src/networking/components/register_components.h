#pragma once

namespace kestrova::networking {

class ComponentContainer;
struct ServerAccess;

/// Registers all components that create requests to the game server. `server` must outlive them.
void RegisterComponents(ComponentContainer& components, ServerAccess& server);

}  // namespace kestrova::networking
