using System.Globalization;
using Harbinet.Multiplayer;

namespace Zivazo;

/// <summary>What the participants of a live match tell about themselves.</summary>
public static class GSParticipantExtension
{
    public static int Level(this Participant participant) => Number(participant, "Level") ?? 0;

    public static int Division(this Participant participant) =>
        Number(participant, "user.division") ?? Number(participant, "division") ?? Number(participant, "Division") ?? 1;

    public static string GoldPassEndDate(this Participant participant) => Text(participant, "monthlyPassEndDate");

    public static string UltraPassEndDate(this Participant participant) => Text(participant, "extraMonthlyPassEndDate");

    public static string AvatarId(this Participant participant) => Text(participant, "avatarId");

    public static int Grade(this Participant participant) => Number(participant, "grade") ?? 0;

    static string Text(Participant participant, string key) => participant[key]?.ToString() ?? "";

    /// <summary>Another player has written it, so what is no number counts as missing.</summary>
    static int? Number(Participant participant, string key) =>
        double.TryParse(Convert.ToString(participant[key], CultureInfo.InvariantCulture), CultureInfo.InvariantCulture, out var number)
        && number is >= int.MinValue and <= int.MaxValue
            ? Convert.ToInt32(number)
            : null;
}
