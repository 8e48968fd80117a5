using Harbinet.Foundation;
using Harbinet.Sorvel;
using Zivazo;

namespace Harbinet.AccountDeletion;

/// <summary>Why a player leaves. It travels by name.</summary>
public enum DeletionReason
{
    NoReason = 0,
    Migration = 1,
    StopPlaying = 2,
    NotSatisfied = 3,
    NoPersonalData = 4,
    Other = 5,
}

public static class AccountDeletionCall
{
    /// <summary>An <see cref="AccountDeletionRequest"/>, for the <see cref="AccountDeletionResponse"/> that stands from now on.</summary>
    public const string Request = "AccountDeletion_RequestDeletion";

    /// <summary>The status with which a request fails until the player's match is over.</summary>
    public const int MatchRuns = 409;

    /// <summary>Nothing, for an <see cref="AccountDeletionResponse"/>; one without an id means that nothing is pending.</summary>
    public const string Check = "AccountDeletion_CheckDeletion";

    public const string Cancel = "AccountDeletion_CancelDeletion";
}

/// <summary>Whether players can delete their accounts, and how long they can still change their minds.</summary>
[ConfigType(Type)]
public sealed class AccountDeletionConfig : ConfigObject
{
    public const string Type = "accountDeletion";

    public bool featureEnabled;
    public string deletionDelay = "";

    public bool FeatureEnabled => featureEnabled;

    public TimeSpan DeletionDelay => Duration.Parse(deletionDelay);
}

/// <param name="reason">The name of a <see cref="DeletionReason"/>.</param>
/// <param name="other">What the player has written beside it.</param>
public sealed record AccountDeletionRequest(string reason, [property: Bound(4000)] string other)
{
    public AccountDeletionRequest() : this("", "") { }
}

/// <summary>A pending deletion.</summary>
public sealed class AccountDeletionResponse
{
    public string id = "";
    public string effectiveDeletionDate = "";
    public string requestCreationDate = "";

    public AccountDeletionResponse() { }

    public AccountDeletionResponse(string id, DateTime deletionDate, DateTime creationDate) =>
        (this.id, effectiveDeletionDate, requestCreationDate) = (id, deletionDate.ToString("O"), creationDate.ToString("O"));

    public string Id => id;

    public DateTime DeletionDate => Read(effectiveDeletionDate);

    public DateTime CreationDate => Read(requestCreationDate);

    /// <summary>A text without a zone is the device's own time.</summary>
    static DateTime Read(string date) => DateTime.Parse(date, System.Globalization.CultureInfo.InvariantCulture).ToUniversalTime();
}
