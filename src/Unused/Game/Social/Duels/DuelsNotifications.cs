namespace Duels.Notifications;

// The challenge's own notices tell the same, so nothing listens for these.

public sealed record NotificationDuelRequestReceivedData(string fromUserId, string gameMode);

public sealed record NotificationDuelResponseReceivedData(string fromUserId, bool accept);
