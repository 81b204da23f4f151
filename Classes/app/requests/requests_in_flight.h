#pragma once

class QZHttpRequest;

// Several requests with the player's data can be open at once. If an older request reaches the server after a newer
// one, the server keeps the older data. So a reply only confirms changes that every other open request contains, too.
// The next save uploads the rest again.

/// Returns the newest change that is certainly saved once a request that is sent now has been answered.
unsigned confirmableChange();
/// Adds a request to those in flight. Its reply confirms all changes up to its `getLastChange`.
void requestSent(QZHttpRequest* request);
void requestReturned(const QZHttpRequest* request);
