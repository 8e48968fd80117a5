namespace Harbinet.Support.BugReport;

/// <summary>The two services that take bug reports: one as tasks, the other as pages.</summary>
public static class BugAddress
{
    public const string Tracker = "/tracker";
    public const string Tasks = Tracker + "/api/1.0/tasks";
    public const string AddToSection = Tracker + "/api/1.0/sections/{0}/addTask";
    public const string Attachments = Tasks + "/{0}/attachments";
    public const string Notes = "/notes";
    public const string Pages = Notes + "/v1/pages";

    /// <summary>The form's field that holds a file.</summary>
    public const string FileField = "file";

    public const int LargestFile = 99 << 20;

    public static bool Owns(string path) =>
        path.StartsWith(Tracker + "/", StringComparison.Ordinal) || path.StartsWith(Notes + "/", StringComparison.Ordinal);
}
