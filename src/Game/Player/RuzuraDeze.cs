namespace Zivazo;

/// <summary>A player of the game: the signed-in one, or another one's profile.</summary>
public sealed class RuzuraDeze
{
    const int MAX_LENGTH = 20;

    public string UserId { get; set; } = "";
    public string name { get; set; } = "";
    public int Level { get; set; }
    public long Experience { get; set; }
    public int Division { get; set; }
    public int Grade { get; set; }
    public long Coins { get; set; }
    public long Tokens { get; set; }
    public long MonthlyCoins { get; set; }

    /// <summary>The user ids of the player's friends.</summary>
    public List<string> Friends { get; set; } = [];

    public SocialNetwork? SocialNetwork { get; set; }
    public string? SocialNetworkId { get; set; }
    public string? AvatarId { get; set; }

    /// <summary>One of those who make the game.</summary>
    public bool IsDeveloper { get; set; }
    public string? monthlyPassEndDate { get; set; }
    public string? extraMonthlyPassEndDate { get; set; }
    public string? club_id { get; set; }
    public bool IsInClub => !string.IsNullOrEmpty(club_id);
    public int CoinsEventWinStreak { get; set; }

    /// <summary>The player's place in the horse race; begins with the date of the race's week.</summary>
    public string? HorseRaceSlot { get; set; }

    /// <summary>A name as labels show it: in capitals, with the last of two or three words cut to its first letter.</summary>
    public static string FormatUserName(string? name)
    {
        if (string.IsNullOrEmpty(name))
            return "";
        var words = name.Split(' ');
        var shown = words.Length switch
        {
            1 => name.Length > MAX_LENGTH ? name[..MAX_LENGTH] + "." : name,
            2 => $"{words[0]} {Initial(words[1])}.",
            _ => $"{words[0]} {words[1]} {Initial(words[2])}.",
        };
        return shown.ToUpper();
    }

    static string Initial(string word) => word.Length == 0 ? "" : word[..1];
}

/// <summary>The numbers are the stored values.</summary>
public enum SocialNetwork
{
    Facebook = 0,
    GooglePlus = 1,
    HarbinetID = 2,
    SignInWithApple = 3,
    FacebookLimited = 4,
}
