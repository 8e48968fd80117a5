using Harbinet.Foundation;

namespace Harbinet.DataModel.Implementation;

/// <summary>A change to one of an account's lists.</summary>
public class Delta<T>
{
    /// <summary>"add" or "remove".</summary>
    public string operation = "";

    public T value = default!;

    public override string ToString() => $"[Delta: {operation} {value}]";
}

public sealed class StringDelta : Delta<string>;

public interface IPushLinks
{
    string? SNS { get; set; }
}

public sealed class PushLinks : IPushLinks
{
    /// <summary>Where push notifications for this player go.</summary>
    [Stored("sns")] public string? SNS { get; set; }
}

/// <summary>The base of a game's own achievements.</summary>
public class Achievements;
