#pragma once

class QZHttpRequest;

// Requests that bring along the player's data travel side by side, and a slow one may reach the server after a newer
// one: then the server keeps the older data. So a request only settles what the oldest one still out has brought, too;
// the rest goes out again with the next save.

/// The newest change that is sure to stay on the server once a request that is sent now has been answered.
unsigned lastingChange();
/// From now on it counts as out; its getLastChange is what it settles.
void dataSent(QZHttpRequest* request);
void dataArrived(const QZHttpRequest* request);
