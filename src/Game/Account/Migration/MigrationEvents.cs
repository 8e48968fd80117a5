using Harbinet.Analytics;

namespace Harbinet.Account;

/// <summary>How far a player's move from an earlier backend has got.</summary>
public sealed record MigrationCtx(
    long mu_total, long mu_completed, long auths_total, long auths_completed, string gamaserin_id, string sorvel_id, string? id = null)
    : AnalyticsContext(FirstVersion)
{
    protected override string Family => ".migration";

    public static MigrationCtx Get(
        long unitsTotal, long unitsCompleted, long authsTotal, long authsCompleted, string gsId, string backendId) =>
        new(unitsTotal, unitsCompleted, authsTotal, authsCompleted, gsId, backendId);

    public MigrationCtx WithId(string value) => this with { id = value };
}

public abstract record MigrationEvent : AnalyticsEvent
{
    protected MigrationEvent(string action, string version = FirstVersion) : base("migration", action, version) { }

    protected override string Family => ".migration";
}

public sealed record MigrationShowpopup() : MigrationEvent("show popup")
{
    public static MigrationShowpopup Get() => new();
}

public sealed record MigrationDelaymigration() : MigrationEvent("delay migration")
{
    public static MigrationDelaymigration Get() => new();
}

public sealed record MigrationStartmigration() : MigrationEvent("start migration")
{
    public static MigrationStartmigration Get() => new();
}

/// <param name="item_id">A unit's name, or a login's kind.</param>
/// <param name="duration">In milliseconds.</param>
public sealed record MigrationMigrateitem(
    MigrationMigrateitem_ItemType item_type, string item_id, MigrationMigrateitem_Status status, long duration, string? reason = null)
    : MigrationEvent("migrate item", "1-1-0")
{
    public static MigrationMigrateitem Get(
        MigrationMigrateitem_ItemType itemType, string itemId, MigrationMigrateitem_Status status, long duration) =>
        new(itemType, itemId, status, duration);

    public MigrationMigrateitem WithReason(string value) => this with { reason = value };
}

/// <param name="duration">In milliseconds.</param>
public sealed record MigrationEndmigration(MigrationEndmigration_Status status, long duration, string? reason = null)
    : MigrationEvent("end migration", "1-1-0")
{
    public static MigrationEndmigration Get(MigrationEndmigration_Status status, long duration) => new(status, duration);

    public MigrationEndmigration WithReason(string value) => this with { reason = value };
}

public enum MigrationMigrateitem_ItemType { unit, auth }

public enum MigrationMigrateitem_Status { pending, succeeded, failed }

public enum MigrationEndmigration_Status { pending, succeeded, failed }
