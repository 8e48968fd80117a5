using System.Diagnostics;
using System.Text;
using System.Text.RegularExpressions;

namespace Harbinet.Engine;

public enum LogLevel
{
    Error,
    Warning,
    Info,
    Exception,
}

public readonly record struct LogMessage(LogLevel Level, string Text, string StackTrace);

/// <summary>The engine's log. Writing works from any thread, and so does its event.</summary>
public static partial class Log
{
    static readonly Lock Gate = new();
    /// <summary>How long the log waits before it tries a full disk again.</summary>
    static readonly TimeSpan Pause = TimeSpan.FromSeconds(10);

    /// <summary>Lines for a terminal that stands still. An error in every frame brings sixty a second, and the file has them all.</summary>
    const int MostWaiting = 500;

    /// <summary>In letters. Many lines quote what a server has sent, and that may be megabytes.</summary>
    const int LongestLine = 100_000;

    /// <summary>
    /// In bytes. A server that sends nonsense without end can bring gigabytes in an evening. Standard error gets no more either: many
    /// desktops keep it in a file.
    /// </summary>
    const int LargestFile = 32 << 20;

    static FileStream? file;
    static long pausedAt;
    static string? lastEcho;
    static Task echoing = Task.CompletedTask;
    static int waiting;
    static int said;

    // What has just gone wrong may be why the game ends.
    static Log() => AppDomain.CurrentDomain.ProcessExit += static (_, _) => Task.WaitAny([echoing], TimeSpan.FromSeconds(1));

    /// <summary>Raised on the writer's thread.</summary>
    public static event Action<LogMessage>? MessageReceived;

    /// <summary>Lines also go to standard error; tests switch that off.</summary>
    public static bool Echo { get; set; } = true;

    /// <summary>
    /// What standard error says of an error that many parts of the game meet at once: one sentence, once. Others get a null.
    /// </summary>
    public static Func<Exception, string?> InBrief { get; set; } = static _ => null;

    /// <summary>While it is off, nothing is written or raised.</summary>
    public static bool IsOn { get; set; } = true;

    public static void Info(string text) => Write(LogLevel.Info, text);

    public static void Warning(string text) => Write(LogLevel.Warning, text);

    public static void Error(string text) => Write(LogLevel.Error, text, new StackTrace(1, true).ToString());

    public static void Exception(Exception error, string? where = null) =>
        Write(LogLevel.Exception, where is null ? error.ToString() : $"{where}: {error}", error.StackTrace ?? "", InBrief(error));

    /// <summary>From now on every line is kept in this file as well. The one before stays beside it: it may tell of a crash.</summary>
    public static void KeepIn(string path)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            if (File.Exists(path))
                File.Move(path, Path.ChangeExtension(path, ".previous.txt"), overwrite: true);
            lock (Gate)
                (file, pausedAt) =
                    (new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.Read | FileShare.Delete, bufferSize: 0), 0);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // On Windows it is enough that another program shows the former log. Nobody should miss a game for that.
            Warning($"No log is kept this time: {error.Message}");
        }
    }

    static void Write(LogLevel level, string text, string stackTrace = "", string? brief = null)
    {
        if (!IsOn)
            return;
        text = Commands().Replace(text.Length > LongestLine ? text[..LongestLine] + "…" : text, "");
        lock (Gate)
        {
            if (Echo && level != LogLevel.Info && (brief is null || brief != lastEcho))
                Say(lastEcho = brief ?? text);
            if (file is not null)
                Keep(file, $"{DateTime.Now:HH:mm:ss.fff} {level,-9} {(text.Contains("<color") ? ColorTag().Replace(text, "") : text)}");
            if (file is { Position: > LargestFile } full)
            {
                file = null;
                full.Dispose();
                KeepIn(full.Name);
            }
        }

        MessageReceived?.Invoke(new LogMessage(level, text, stackTrace));
    }

    /// <summary>
    /// A terminal stands still while the player selects text in it, which on Windows one click begins. The game doesn't wait for that.
    /// </summary>
    static void Say(string line)
    {
        if (waiting >= MostWaiting || said > LargestFile)
            return;
        said += line.Length;
        Interlocked.Increment(ref waiting);
        echoing = echoing.ContinueWith(_ =>
        {
            Interlocked.Decrement(ref waiting);
            Console.Error.WriteLine(line);
        }, TaskScheduler.Default);
    }

    /// <summary>A full disk interrupts the log file, not the game.</summary>
    static void Keep(FileStream writer, string line)
    {
        if (pausedAt > 0 && Stopwatch.GetElapsedTime(pausedAt) < Pause)
            return;
        try
        {
            writer.Write(Encoding.UTF8.GetBytes(
                (pausedAt > 0 ? $"(Some lines are missing: there was no room on the disk.){Environment.NewLine}" : "")
                + line + Environment.NewLine));
            pausedAt = 0;
        }
        catch (IOException error)
        {
            if (pausedAt == 0)
                Say($"The log isn't kept for the moment: {error.Message}");
            pausedAt = Stopwatch.GetTimestamp();
        }
    }

    /// <summary>Colours help in the developers' overlay; in a file they only stand in the way.</summary>
    [GeneratedRegex("</?color[^>]*>")]
    private static partial Regex ColorTag();

    /// <summary>What a terminal obeys: a server's words in a line could otherwise fill the player's clipboard.</summary>
    [GeneratedRegex(@"[\p{Cc}-[\t\r\n]]")]
    private static partial Regex Commands();
}
