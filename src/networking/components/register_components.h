#pragma once

namespace kestrova::networking {

class ComponentContainer;
struct ServerAccess;

/// Creates and registers all components that send requests to the game server. `server` must outlive them.
void RegisterComponents(ComponentContainer& components, ServerAccess& server);

}  // namespace kestrova::networking
