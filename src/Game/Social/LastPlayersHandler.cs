namespace Zivazo;

/// <summary>The people whom a player has met in matches lately, kept on the device for each account.</summary>
public static class LastPlayersHandler
{
    static readonly PersistentJson<LastPlayerSerializationWrapper> jsonList = new("[LastPlayersHandler]JsonList", new());
    static readonly PersistentInt maxListCount = new("[LastPlayersHandler]MaxListCount", 15);

    public sealed class LastPlayerSerializationWrapper
    {
        public List<ListByUser> usersLastPlayerList = [];
    }

    public sealed class ListByUser
    {
        /// <summary>The oldest first.</summary>
        public List<LastPlayer> lastPlayerList = [];

        public string clientUserID = "";
    }

    /// <summary>A computer player has a grade and coins of its own, and no id.</summary>
    public sealed class LastPlayer
    {
        public string userName = "";
        public string userID = "";
        public int division;
        public int coins;
        public int grade;
        public bool isBot;
        public bool beFriended;
        public bool reported;
    }

    /// <summary>The newest first.</summary>
    public static List<LastPlayer> GetLastPlayerList(string clientUserId) => [.. Enumerable.Reverse(GetListFromJson(clientUserId))];

    public static void AddLastPlayer(string clientUserId, LastPlayer lastPlayer)
    {
        var known = GetListFromJson(clientUserId);
        if (known.Exists(player => player.userID == lastPlayer.userID && player.userName == lastPlayer.userName))
            return;
        known.Add(lastPlayer);
        // Only people are shown, whom the computers of a few matches would push out.
        var alike = known.Where(player => player.isBot == lastPlayer.isBot);
        SetListToJson([.. known.Except(alike.SkipLast(maxListCount.Value))], clientUserId);
    }

    /// <summary>False for one who had been reported before.</summary>
    public static bool ReportBot(string clientUserId, string botName)
    {
        var isNew = true;
        Mark(clientUserId, botName, bot => (isNew, bot.reported) = (!bot.reported, true));
        return isNew;
    }

    public static void BeFriendBot(string clientUserId, string botName) => Mark(clientUserId, botName, static bot => bot.beFriended = true);

    public static bool IsBefriended(string clientUserId, string botName) =>
        GetListFromJson(clientUserId).Find(player => player.userName == botName)?.beFriended == true;

    static void Mark(string clientUserId, string botName, Action<LastPlayer> mark)
    {
        var known = GetListFromJson(clientUserId);
        if (known.Find(player => player.userName == botName) is { } bot)
            mark(bot);
        SetListToJson(known, clientUserId);
    }

    static List<LastPlayer> GetListFromJson(string clientUserId) =>
        [.. jsonList.Value.usersLastPlayerList?.Find(list => list.clientUserID == clientUserId)?.lastPlayerList ?? []];

    static void SetListToJson(List<LastPlayer> list, string clientUserId)
    {
        // Never the default itself, which every read of an empty store shares.
        var stored = new LastPlayerSerializationWrapper { usersLastPlayerList = [.. jsonList.Value.usersLastPlayerList ?? []] };
        stored.usersLastPlayerList.RemoveAll(entry => entry.clientUserID == clientUserId);
        stored.usersLastPlayerList.Add(new() { lastPlayerList = list, clientUserID = clientUserId });
        jsonList.Value = stored;
    }
}
