#pragma once

class QZHttpRequest;

// The server may receive requests in another order than the game has sent them, and stores the data of the last request
// that it receives. Therefore a reply confirms a change only if all open requests contain it. The next save uploads
// unconfirmed changes again.

/// Returns the newest change that is certainly saved once a request that is sent now has been answered.
unsigned confirmableChange();
/// Adds a request to those in flight. Its reply confirms all changes up to its `getLastChange`.
void requestSent(QZHttpRequest* request);
void requestReturned(const QZHttpRequest* request);
