namespace Harbinet.Account;

/// <summary>One run of a player's move, as its events tell it.</summary>
public sealed class CurrentMigration
{
    public readonly string operationId = Guid.NewGuid().ToString();
    public readonly float startTime = (float)Time.RealtimeSinceStartup;

    public string gsId = "";
    public string backendId = "";
    public int muTotal, muCompleted, authTotal, authCompleted;

    /// <summary>In milliseconds.</summary>
    public long GetDuration() => DurationSince(startTime);

    public MigrationCtx ToCtx() => MigrationCtx.Get(muTotal, muCompleted, authTotal, authCompleted, gsId, backendId).WithId(operationId);

    internal static long DurationSince(float start) =>
        (int)MathF.Round(((float)Time.RealtimeSinceStartup - start) * 1000, MidpointRounding.ToEven);

    internal void Count(MigrationStatus status)
    {
        muTotal = status.config.allUnits.Length;
        muCompleted = status.migratedNumber;
        authTotal = status.totalAuths;
        authCompleted = status.totalAuths - status.expectedAuthentications.Length;
    }
}

/// <summary>How the move of one unit ended.</summary>
public sealed record MigrationUnitResult(string unit, string? data, bool success, Exception? error, float startTime);
