using System.Globalization;
using System.Text.Json;
using Harbinet.Club;
using Harbinet.Server.Social;
using Harbinet.Sorvel.Clubs;
using Harbinet.Support;
using static Harbinet.Sorvel.Clubs.ClubsConstants;
using static Harbinet.Sorvel.Clubs.ClubsError;

namespace Harbinet.Server.Clubs;

/// <summary>
/// Founds clubs and changes them. Everything is looked at before the first change, since a refusal is an answer like others.
/// </summary>
sealed class ClubFounding : Feature
{
    ClubRegister Clubs => Server.Feature<ClubRegister>();

    ClubDesk Desk => Server.Feature<ClubDesk>();

    [Call(ClubsCalls.Create)]
    ClubsOperationResponse Found(Caller player, ClubCreationRequest request)
    {
        var (wanted, name) = (request.data, request.data.name.Trim());
        if (!Clubs.AreOpenFor(player))
            return ClubsOperationResponse.Refused(NOT_HAVE_PERMISSIONS);
        if (player.Club() is not null)
            return ClubsOperationResponse.Refused(ALREADY_HAVE_CLUB);
        if (!IsName(name) || Clubs.IsTaken(name))
            return ClubsOperationResponse.Refused(NAME_INVALID);
        if (!IsDescription(wanted.description))
            return ClubsOperationResponse.Refused(DESCRIPTION_INVALID);
        if (CrestOf(wanted.Logo) is not { } crest)
            return ClubsOperationResponse.Refused(GENERIC);
        if (!player.Wallet.CanPay(Clubs.Rules.CreationCost))
            return ClubsOperationResponse.Refused(NOT_ENOUGH_CURRENCY);

        player.Wallet.Pay(Clubs.Rules.CreationCost, because: "club");
        var club = new ClubState
        {
            Id = Server.NewId(), Name = name, IsOpen = wanted.open,
            MinTable = TableFrom(wanted.joinSkillMin), Description = wanted.description,
            Language = wanted.langTag, Founder = player.Id, Founded = Server.Now, Changed = Server.Now, Logo = crest with { league = 0 },
        };
        Clubs.Found(player, club);
        Clubs.Write(club, SystemMessageChatType.CLUB_CREATE, player);
        return Desk.Done(club, player);
    }

    /// <summary>What stands on <see cref="ClubUpdateData.Unchanged"/> stays as it is.</summary>
    [Call(ClubsCalls.Update)]
    ClubsOperationResponse Change(Caller player, ClubUpdateRequest request)
    {
        var data = request.data;
        if (player.Club() is not { } club)
            return ClubsOperationResponse.Refused(NOT_HAVE_CLUB);
        var role = Clubs.RoleOf(Clubs.MembershipOf(player.Id)!.Role);
        var hasOther = ((string[])[data.Description, data.Open, data.JoinSkillMin, data.Logo, data.LangTag]).Any(IsSet);
        if ((request.clubId.Length > 0 && request.clubId != club.Id)
            || !role.Allows(PermissionType.updateData) || (hasOther && role.id != ClubRegister.Owner))
            return ClubsOperationResponse.Refused(NOT_HAVE_PERMISSIONS);
        // Whoever may not write in the chat doesn't write on its wall either. A game sends the description along with any other change.
        if (((IsSet(data.Description) && data.Description != club.Description) || IsSet(data.DailyMessage))
            && player.IsBannedFrom(BanType.Chat))
            return ClubsOperationResponse.Refused(NOT_HAVE_PERMISSIONS);
        if ((IsSet(data.Description) && !IsDescription(data.Description)) || (IsSet(data.DailyMessage) && !IsMessage(data.DailyMessage)))
            return ClubsOperationResponse.Refused(DESCRIPTION_INVALID);
        var (crest, table) = (club.Logo, club.MinTable);
        if ((IsSet(data.Logo) && (crest = CrestOf(data.Logo)) is null)
            || (IsSet(data.JoinSkillMin) && !int.TryParse(data.JoinSkillMin, CultureInfo.InvariantCulture, out table))
            || (IsSet(data.Open) && data.Open is not ("true" or "false")))
            return ClubsOperationResponse.Refused(GENERIC);
        var hasMessage = IsSet(data.DailyMessage) && data.DailyMessage.Trim() != club.Message;
        if ((hasOther || hasMessage) && !Desk.MayChange(player))
            return ClubsOperationResponse.Refused(GENERIC);

        club.Logo = crest with { league = club.Logo.league };
        club.MinTable = TableFrom(table);
        if (IsSet(data.Open))
            club.IsOpen = data.Open == "true";
        if (IsSet(data.Description))
            club.Description = data.Description;
        if (IsSet(data.LangTag))
            club.Language = data.LangTag;
        if (hasMessage)
            (club.Message, club.MessageWritten) = (data.DailyMessage.Trim(), Server.Now);
        Clubs.Save(club);
        if (hasOther || hasMessage)
        {
            Desk.TellMembers(club, NotificationCodes.UPDATE_DATA, player);
            Clubs.Write(club, hasOther ? SystemMessageChatType.CLUB_UPDATE : SystemMessageChatType.CLUB_MOTD, player);
        }

        return Desk.Done(club, player);
    }

    [Call("Debug_SetClubLeague", DevelopersOnly = true)]
    void SetLeague(Caller player, SetClubLeagueRequest request)
    {
        if (player.Club() is not { } club || !request.clubIds.Contains(club.Id))
            throw new Refusal("notYourClub");
        club.Logo = club.Logo with { league = Math.Clamp(request.league, 0, Clubs.File.crest.leagues - 1) };
        Clubs.Save(club);
        player.NoteAdmin($"Debug_SetClubLeague {request.league}");
        Desk.TellMembers(club, NotificationCodes.UPDATE_DATA, player);
        player.Tell(NotificationCodes.UPDATE_DATA, ClubDesk.News(club, player), player);
    }

    static bool IsSet(string text) => text != ClubUpdateData.Unchanged;

    bool IsName(string name) => name.Length >= Clubs.Rules.NameMin && name.Length < Clubs.Rules.NameMax && PlainText.IsShowable(name)
        && (Clubs.Rules.NameValidChars.Length == 0 || name.All(Clubs.Rules.NameValidChars.Contains));

    bool IsDescription(string text) => text.Length >= Clubs.Rules.DescriptionMin && text.Length < Clubs.Rules.DescriptionMax
        && (text.Length == 0 || PlainText.IsShowable(text));

    /// <summary>An empty one takes the message away.</summary>
    bool IsMessage(string text) => text.Trim() is var message && message.Length <= Clubs.File.longestMessage
        && (message.Length == 0 || PlainText.IsShowable(message.Replace("\r", "").Replace('\n', ' ')));

    int TableFrom(int wanted) => Math.Clamp(wanted, 0, Clubs.NumberedTables().Count());

    /// <summary>Null unless all its parts exist.</summary>
    ClubLogoData? CrestOf(string json)
    {
        try
        {
            var (crest, parts) = (RecordJson.Read<ClubLogoData>(json), Clubs.File.crest);
            return Exists(crest.background, parts.backgrounds) && Exists(crest.shape, parts.shapes) && Exists(crest.symbol, parts.symbols)
                ? crest
                : null;
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            return null;
        }

        static bool Exists(int part, int count) => part >= 0 && part < count;
    }
}
