#pragma once

#include "foundation/enum.h"
#include "platform/http_client.h"

namespace kestrova::networking {

ENUM(RequestType, GET, POST, PUT, DELETE, PATCH, HEAD)

ENUM(HttpStatusCode, Continue = 100, SwitchingProtocols, OK = 200, Created, Accepted,
     NonAuthoritativeInformation, NoContent, ResetContent, PartialContent, Ambiguous = 300, Moved, Found,
     SeeOther, NotModified, UseProxy, Unused, TemporaryRedirect, BadRequest = 400, Unauthorized,
     PaymentRequired, Forbidden, NotFound, MethodNotAllowed, NotAcceptable, ProxyAuthenticationRequired,
     RequestTimeout, Conflict, Gone, LengthRequired, PreconditionFailed, RequestEntityTooLarge,
     RequestUriTooLong, UnsupportedMediaType, RequestedRangeNotSatisfiable, ExpectationFailed,
     UpgradeRequired = 426, InternalServerError = 500, NotImplemented, BadGateway, ServiceUnavailable,
     GatewayTimeout, HttpVersionNotSupported)

using Header = platform::HttpRequest::Header;

struct HttpResponse {
    HttpStatusCode StatusCode{};
    std::string DataAsText;
};
/// The answer as a text for the log, with masked credentials: "Conflict Response: {…}".
std::string ToText(const HttpResponse& response);

}  // namespace kestrova::networking
