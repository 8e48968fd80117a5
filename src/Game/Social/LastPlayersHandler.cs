namespace Zivazo;

/// <summary>The people whom a player has met in matches lately. For now they are remembered until the game restarts.</summary>
public static class LastPlayersHandler
{
    const int MaxListCount = 15;

    public sealed class LastPlayer
    {
        public string userName = "";
        public string userID = "";
        public int division;
        public int coins;
        public int grade;
        public bool isBot;
        public bool beFriended;
    }

    /// <summary>By the user id of who has met them, the newest first.</summary>
    static Dictionary<string, List<LastPlayer>> Met => ServiceLocator.Kept<Dictionary<string, List<LastPlayer>>>();

    public static List<LastPlayer> GetLastPlayerList(string clientUserId) => [.. Met.GetValueOrDefault(clientUserId, [])];

    public static void AddLastPlayer(string clientUserId, LastPlayer lastPlayer)
    {
        var known = GetLastPlayerList(clientUserId);
        if (!known.Exists(player => player.userID == lastPlayer.userID && player.userName == lastPlayer.userName))
            Met[clientUserId] = [lastPlayer, .. known.Take(MaxListCount - 1)];
    }

    public static bool IsBefriended(string clientUserId, string botName) => Find(clientUserId, botName)?.beFriended == true;

    public static void BeFriendBot(string clientUserId, string botName) => Find(clientUserId, botName)?.beFriended = true;

    static LastPlayer? Find(string clientUserId, string name) => GetLastPlayerList(clientUserId).Find(player => player.userName == name);
}
