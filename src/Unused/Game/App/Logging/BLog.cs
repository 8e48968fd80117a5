namespace Harbinet.App;

/// <summary>Short notes in the log, with a tag by which they are easily found.</summary>
public static class BLog
{
    public static void Log(object text) => Engine.Log.Info("[Blog]" + text);

    public static void Log(string format, params object?[] args) => Log((object)(args.Length == 0 ? format : string.Format(format, args)));

    public static void Log(string format, List<int> values) =>
        Log((object)$"{format} {string.Concat(values.Select(static value => $"{value}, "))}");
}
