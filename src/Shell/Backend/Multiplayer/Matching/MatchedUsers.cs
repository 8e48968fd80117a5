/*
 * Settles which text and number properties belong to each user of a matchmaker result. A party's
 * result is unpacked from JSON that one of its users carries; a challenge's result is rebuilt from
 * the challenge's participants. Match id, ticket and token are carried over on both paths.
 */
using Harbinet.Foundation;
using Harbinet.Protocol.Matches;

namespace Harbinet.Multiplayer;

/// <summary>One party member's own properties. A party's ticket has only one set, and carries the members' as JSON in it.</summary>
public sealed class PartyMembersData
{
    public Dictionary<string, string> stringProperties = [];
    public Dictionary<string, double> numericProperties = [];
}

/// <summary>Gives each matched user the properties that are their own.</summary>
public static class MatchedUsers
{
    public static SorvelMatchmakerMatched NormalizeMatchedPlayersProperties(SorvelMatchmakerMatched matched)
    {
        var packed = matched.Users.Select(user => user.StringProperties.GetValueOrDefault(MatchProperty.PartyMembersData));
        // The first JSON that is neither null nor empty serves for all users. Without one the
        // result goes back as it came.
        if (packed.FirstOrDefault(json => !string.IsNullOrEmpty(json)) is not { } members)
            return matched;
        var own = RecordJson.Read<Dictionary<string, PartyMembersData>>(members);
        return new(matched.MatchId, matched.Ticket, matched.Token, Unpacked(matched.Self), matched.Users.Select(Unpacked));

        // A user whose id is missing from the JSON keeps the ticket's properties.
        SorvelMatchmakerUser Unpacked(SorvelMatchmakerUser user) =>
            own.TryGetValue(user.Presence.UserId, out var data) ? new(user.Presence, data.stringProperties, data.numericProperties) : user;
    }

    /// <summary>The challenge's players first, each with what the challenge tells about them, then the others who were matched.</summary>
    public static SorvelMatchmakerMatched CreateMatchmakerMatchedFromChallenge(SorvelMatchmakerMatched matched, ChallengeData challenge)
    {
        // Participants are taken out of this map one by one, so the users left at the end are
        // those whom the challenge does not name. Two users with one id would make ToDictionary
        // throw.
        var users = matched.Users.ToDictionary(user => user.Presence.UserId);
        var invited = new List<SorvelMatchmakerUser>();
        foreach (var participant in challenge.MatchOrder.Select(seat => seat.ParticipantData).OfType<Participant>())
        {
            // A participant who was not matched still gets an entry, with the own presence as the
            // pattern for theirs.
            var user = users.Remove(participant.PlayerId, out var found)
                ? new SorvelMatchmakerUser(found)
                : new() { presence = new(matched.Self.Presence) { userId = participant.PlayerId, username = participant.Name } };
            MergeProperties(participant.CustomData, user.stringProperties, user.numericProperties);
            invited.Add(user);
        }

        return new(matched.MatchId, matched.Ticket, matched.Token, new(matched.Self), [.. invited, .. users.Values]);
    }

    public static PartyMembersData PropertiesOf(Participant participant)
    {
        var data = new PartyMembersData();
        MergeProperties(participant.CustomData, data.stringProperties, data.numericProperties);
        return data;
    }

    /// <summary>
    /// An int 5 is stored as 5.0. Values of other types, such as bool or long, are left out, and a
    /// key that is already there is overwritten.
    /// </summary>
    static void MergeProperties(
        IReadOnlyDictionary<string, object> properties, Dictionary<string, string> texts, Dictionary<string, double> numbers)
    {
        foreach (var (key, value) in properties)
            if (value is string text)
                texts[key] = text;
            else if (value is double or float or int)
                numbers[key] = Convert.ToDouble(value);
    }
}
