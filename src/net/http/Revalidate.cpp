/*
 * Asks a server whether the caller's copy of a document is still current, and folds the outcomes
 * of the request into one callback. The tag goes out as a header, and the reply's code or empty
 * body decides between fresh and unchanged.
 */
#include "net/http/Revalidate.h"

#include "net/http/ENetwork.h"

namespace vellicor::net {

uint64_t Revalidate(ENetwork& network, RevalidateRequest request, const std::string& etag,
                    std::function<void(const Revalidation&)> onDone) {
    ENetworkRequestModel& model = request.Model;
    model.Headers.SetUnlessEmpty(request.TagHeader, etag);
    model.DownloadHandlerProvider = ENetworkDownloadHandlerProviders::BufferHandlerProvider();
    // The success callback reads the body from the handler, so the handler must outlive the
    // request's success.
    model.DisposeDownloadHandlerAfterSuccess = false;
    model.OnSuccess = [onDone, isEmptyUnchanged = request.IsEmptyBodyUnchanged](const auto& result) {
        ByteView body = result.DownloadHandler->Data();
        // With the flag set, a 200 with 0 bytes is Unchanged; without it, the same reply is Fresh
        // with an empty Body.
        bool isUnchanged = result.ResponseCode == 304 || (isEmptyUnchanged && body.empty());
        onDone({.Outcome = isUnchanged ? Revalidation::Unchanged : Revalidation::Fresh,
                .Body = Bytes(body.begin(), body.end()),
                .ETag = result.ResponseHeaders.Find("x-jexo-etag"),
                .ResponseHeaders = result.ResponseHeaders,
                .Url = result.Url,
                .ResponseCode = result.ResponseCode});
    };
    model.OnFailed = [onDone](const ENetworkRequestFailedResult& result) {
        onDone({.Outcome = Revalidation::Failed,
                .Url = result.Url,
                .ResponseCode = result.ResponseCode,
                .Failure = result});
    };
    return network.Send(request.Type, std::move(model));
}

}  // namespace vellicor::net
