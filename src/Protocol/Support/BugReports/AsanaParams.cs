namespace Harbinet.Support.BugReport;

public class BaseAsanaParam(string gid)
{
    /// <summary>The field's id; empty for a table of ids without a field.</summary>
    public string gid = gid;
}

public sealed class MultipleOptionAsanaParam(string gid, Dictionary<string, string> options) : BaseAsanaParam(gid)
{
    /// <summary>The options' ids.</summary>
    public Dictionary<string, string> options = options;
}

/// <summary>How the tracker's project calls its fields, their options and its sections.</summary>
public static class AsanaParams
{
    public const string Game = "com.Harbinet.Pelmora";
    public const string OtherGame = "other";
    public const string Project = "1200000000000001";

    /// <summary>Takes the files of reports that are pages.</summary>
    public const string FilesProject = "1200000000000002";

    public const string NotesDatabase = "5a3c0b9e7d1f4c2a8e6b4d2f0a1c3e5b";

    public static string DateFound => "1200000000000110";
    public static string TimeFound => "1200000000000111";
    public static string DevicesUsed => "1200000000000112";
    public static string AppVersion => "1200000000000113";
    public static string Username => "1200000000000114";
    public static string UserId => "1200000000000115";

    /// <summary>What each field holds, in the words of the list of bugs.</summary>
    static (string Name, string Field, Dictionary<string, string> Options)[] Fields =>
    [
        ("Game", Games().gid, Games().options), ("Severity", BugSeverity().gid, BugSeverity().options),
        ("Environment", Environment().gid, Environment().options), ("Date", DateFound, []), ("Time", TimeFound, []),
        ("Device", DevicesUsed, []), ("Version", AppVersion, []), ("Player", Username, []), ("Player id", UserId, []),
    ];

    public static MultipleOptionAsanaParam Games() =>
        new("1200000000000100", new() { [Game] = "1200000000000200", [OtherGame] = "1200000000000201" });

    public static MultipleOptionAsanaParam Status() => new("1200000000000101", new() { ["open"] = "1200000000000210" });

    public static MultipleOptionAsanaParam BugSeverity() =>
        new("1200000000000102", new() { ["1"] = "1200000000000220", ["3"] = "1200000000000221", ["5"] = "1200000000000222" });

    public static MultipleOptionAsanaParam Environment() => new("1200000000000103", new()
    {
        ["live"] = "1200000000000230", ["preview"] = "1200000000000231", ["test"] = "1200000000000232", ["dev"] = "1200000000000233",
        ["n/a"] = "1200000000000234",
    });

    public static MultipleOptionAsanaParam Section() => new("", new() { [Game] = "1200000000000300", [OtherGame] = "1200000000000301" });

    /// <summary>Null for a field that says nothing new.</summary>
    public static string? Describe(string field, string value)
    {
        var (name, _, options) = Array.Find(Fields, known => known.Field == field);
        return name is null ? null : $"{name}: {options.FirstOrDefault(option => option.Value == value).Key ?? value}";
    }
}
