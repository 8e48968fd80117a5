using System.Text.Json;
using Harbinet.Multiplayer;

namespace Zivazo;

public static class PlayerExtension
{
    /// <summary>The participant as the table shows a player.</summary>
    public static PlayerInfo Info(this Participant participant) => participant.Info(participant.AvatarId());

    /// <summary>Who sits there in a live match. A computer has the same face in the waiting room and at the table.</summary>
    public static PlayerInfo InfoOf(this IReadOnlyList<Player> matchOrder, int seat) => matchOrder[seat] is SorvelBot computer
        ? computer.Info(ComputerPlayers.PortraitOf(matchOrder, seat), isComputer: true)
        : matchOrder[seat].Info();

    static PlayerInfo Info(this Participant participant, string? avatarId, bool isComputer = false) => new(
        participant.PlayerId, participant.Name, participant.Level(), participant.Division(), participant.SocialNetworkId(),
        participant.GoldPassEndDate(), participant.UltraPassEndDate(), avatarId, participant.Grade())
    {
        IsComputer = isComputer,
    };

    /// <summary>The first network on which the participant is known; the ids come as one JSON object, by network.</summary>
    public static SocialNetworkId? SocialNetworkId(this Participant participant)
    {
        if (participant["socialIds"]?.ToString() is not { Length: > 0 } json)
            return null;
        try
        {
            foreach (var (name, id) in JsonSerializer.Deserialize<Dictionary<string, string?>>(json) ?? [])
                if (!string.IsNullOrEmpty(id) && name is "FB" or "GP")
                    return new(name == "FB" ? SocialNetwork.Facebook : SocialNetwork.GooglePlus, id);
        }
        catch (JsonException error)
        {
            ExceptionHandler.HandleException(error);
        }

        return null;
    }
}
