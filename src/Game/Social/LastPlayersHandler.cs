namespace Zivazo;

/// <summary>The people whom a player has met in matches lately.</summary>
public static class LastPlayersHandler
{
    public sealed class LastPlayer
    {
        public string userName = "";
        public string userID = "";
        public int division;
        public int coins;
        public int grade;
        public bool isBot;
    }

    public static void AddLastPlayer(string clientUserId, LastPlayer lastPlayer) { }
}
