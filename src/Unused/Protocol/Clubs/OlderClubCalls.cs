using Harbinet.Foundation;

namespace Harbinet.Club;

/// <summary>A club's error has a number for an id, and lies under the same key as the common one.</summary>
public abstract class ClubAnswer : BaseDataOutput
{
    [Stored("error")] public Club_Error? ClubError { get; set; }
}

public sealed class Club_ChangeDailyMessageEventDataInput : BaseDataInput
{
    [Stored("message")] public string Message { get; set; } = "";

    public override string EventName => "Club_ChangeDailyMessage";
}

public sealed class Club_ChangeDailyMessageEventDataOutput : BaseDataOutput;

public sealed class Club_ChestRedeemEventDataInput : BaseDataInput
{
    [Stored("chestType")] public string ChestType { get; set; } = "";

    public override string EventName => "Club_ChestRedeem";
}

public sealed class Club_ChestRedeemEventDataOutput : BaseDataOutput
{
    [Stored("redeemed")] public int Redeemed { get; set; }
}

public sealed class Club_ColeaderAddEventDataInput : BaseDataInput
{
    [Stored("memberId")] public string MemberId { get; set; } = "";

    public override string EventName => "Club_ColeaderAdd";
}

public sealed class Club_ColeaderAddEventDataOutput : ClubAnswer;

public sealed class Club_ColeaderRemoveEventDataInput : BaseDataInput
{
    [Stored("memberId")] public string MemberId { get; set; } = "";

    public override string EventName => "Club_ColeaderRemove";
}

public sealed class Club_ColeaderRemoveEventDataOutput : ClubAnswer;

public sealed class Club_CreateEventDataOutput : BaseDataOutput
{
    [Stored("clubId")] public string ClubId { get; set; } = "";
}

public sealed class Club_GetByIdEventDataInput : BaseDataInput
{
    [Stored("clubId")] public string ClubId { get; set; } = "";

    public override string EventName => "Club_GetById";
}

public sealed class Club_JoinEventDataInput : BaseDataInput
{
    [Stored("clubId")] public string ClubId { get; set; } = "";

    public override string EventName => "Club_Join";
}

public sealed class Club_JoinEventDataOutput : ClubAnswer;

public sealed class Club_JoinRequestAcceptEventDataInput : BaseDataInput
{
    [Stored("notificationId")] public string NotificationId { get; set; } = "";

    public override string EventName => "Club_JoinRequestAccept";
}

public sealed class Club_JoinRequestAcceptEventDataOutput : ClubAnswer;

public sealed class Club_JoinRequestCreateEventDataInput : BaseDataInput
{
    [Stored("clubId")] public string ClubId { get; set; } = "";

    public override string EventName => "Club_JoinRequestCreate";
}

public sealed class Club_JoinRequestCreateEventDataOutput : ClubAnswer;

public sealed class Club_JoinRequestDeclineEventDataInput : BaseDataInput
{
    [Stored("notificationId")] public string NotificationId { get; set; } = "";

    public override string EventName => "Club_JoinRequestDecline";
}

public sealed class Club_JoinRequestDeclineEventDataOutput : ClubAnswer;

/// <summary>An older form that nothing sends: the clubs service has a record of its own for this call.</summary>
public sealed class Club_LeaveEventDataInput : BaseDataInput
{
    public override string EventName => "Club_Leave";
}

public sealed class Club_LeaveEventDataOutput : ClubAnswer;

public sealed class Club_MyClubInfoEventDataInput : BaseDataInput
{
    public override string EventName => "Club_MyClubInfo";
}

public sealed class Club_OustEventDataInput : BaseDataInput
{
    [Stored("memberId")] public string MemberId { get; set; } = "";

    public override string EventName => "Club_Oust";
}

public sealed class Club_OustEventDataOutput : ClubAnswer;

/// <summary>An older form that nothing sends: the clubs service has a record of its own for this call.</summary>
public sealed class Club_SearchEventDataInput : BaseDataInput
{
    [Stored("nameFilter")] public string NameFilter { get; set; } = "";

    /// <summary>The most clubs that are wanted.</summary>
    [Stored("entryCount")] public int EntryCount { get; set; }

    public override string EventName => "Club_Search";
}

public sealed class Club_SearchEventDataOutput : ClubAnswer
{
    [Stored("clubs")] public List<ClubSearchItem> Clubs { get; set; } = [];
}

public sealed class Club_SetOwnerEventDataInput : BaseDataInput
{
    [Stored("memberId")] public string MemberId { get; set; } = "";

    public override string EventName => "Club_SetOwner";
}

public sealed class Club_SetOwnerEventDataOutput : ClubAnswer
{
    [Stored("ownerId")] public string OwnerId { get; set; } = "";
}

/// <summary>An older form that nothing sends: the clubs service has a record of its own for this call.</summary>
public sealed class Club_ShareEventDataInput : BaseDataInput
{
    [Stored("friendId")] public string FriendId { get; set; } = "";

    public override string EventName => "Club_Share";
}

public sealed class Club_ShareEventDataOutput : ClubAnswer;

public sealed class Club_SuggestedClubsEventDataInput : BaseDataInput
{
    public override string EventName => "Club_SuggestedClubs";
}

public sealed class Club_SuggestedClubsEventDataOutput : ClubAnswer
{
    [Stored("clubs")] public List<ClubSearchItem> Clubs { get; set; } = [];
}

/// <summary>An older form that nothing sends: the clubs service has a record of its own for this call.</summary>
public sealed class Club_UpdateEventDataInput : BaseDataInput
{
    [Stored("description")] public string Description { get; set; } = "";
    [Stored("logo")] public ClubLogoData? Logo { get; set; }
    [Stored("minDivision")] public int MinDivision { get; set; }

    /// <summary>1 or 0.</summary>
    [Stored("isPublic")] public int IsPublic { get; set; }

    public override string EventName => "Club_Update";
}

public sealed class Club_UpdateEventDataOutput : ClubAnswer
{
    [Stored("result")] public bool Result { get; set; }
}
