using System.Text.Json;

namespace Harbinet.Server.Host;

/// <summary>A server's folder, held by one process at a time: database, settings, log, and the address while it listens.</summary>
sealed class DataFolder : IDisposable
{
    const long LargestLog = 8 << 20;

    readonly FileStream claim;
    readonly Lock logging = new();
    string announced = "";

    DataFolder(string path, FileStream claim) => (Path, this.claim) = (path, claim);

    public string Path { get; }

    public string DatabasePath => In(DatabaseFile.Name);

    /// <summary>Null when another server holds it.</summary>
    public static DataFolder? Take(string path)
    {
        try
        {
            return FolderClaim.Take(path) is { } claim ? new(path, claim) : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw CannotWrite(path, error);
        }
    }

    /// <summary>
    /// What the file doesn't name keeps its default; where there is none, the defaults are written down to be edited. They also take the
    /// place of a damaged file where nobody would mend it.
    /// </summary>
    public ServerSettings ReadSettings(ServerOptions options)
    {
        var (file, settings) = (In("settings.json"), options.DefaultSettings);
        if (File.Exists(file))
        {
            try
            {
                RecordJson.ReadInto(File.ReadAllText(file), settings, remark => throw new JsonException($"{remark}."));
                if (settings.messagesPerSecond < 1)
                    throw new JsonException($"with {settings.messagesPerSecond} \"messagesPerSecond\" nobody can play; {new ServerSettings().messagesPerSecond} are usual.");
                settings.RaiseFormerDefaults();
                return settings;
            }
            catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
            {
                var reason = (error as JsonException)?.LineNumber is { } line ? $"line {line + 1} can't be read." : error.Message;
                if (!options.IsOnItsOwn || error is not JsonException)
                    throw new ServerStartException($"The server's settings in {file} are wrong: {reason}", error);
                File.Move(file, In("settings.damaged.json"), overwrite: true);
                WriteLog($"{DateTime.UtcNow:u} {ServerLog.Level.Error}: The server's settings in {file} are wrong: {reason} "
                    + $"They are kept as {In("settings.damaged.json")}, and the defaults hold.");
                settings = options.DefaultSettings;
            }
        }

        WriteSettings(settings);
        return settings;
    }

    /// <summary>Edits the file as it is now: whoever runs the server may have done so too.</summary>
    public void ChangeSettings(ServerOptions options, Action<ServerSettings> change)
    {
        var settings = ReadSettings(options);
        change(settings);
        WriteSettings(settings);
    }

    public void Announce(string address) => Write(In(HomeServer.AddressFile), announced = $"{address} {Environment.ProcessId}");

    /// <summary>Another server's address stays: a backup may stand in the folder's place by now, and somebody play there.</summary>
    public void Withdraw()
    {
        var file = In(HomeServer.AddressFile);
        if (File.Exists(file) && File.ReadAllText(file) == announced)
            File.Delete(file);
    }

    public void WriteLog(string line)
    {
        try
        {
            lock (logging)
            {
                if (new FileInfo(In("log.txt")) is { Exists: true, Length: > LargestLog } full)
                    full.MoveTo(In("log.old.txt"), overwrite: true);
                File.AppendAllText(In("log.txt"), line + Environment.NewLine);
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // What matters goes to the terminal, too, by a way that holds up nobody.
        }
    }

    /// <summary>The oldest line first.</summary>
    public IEnumerable<string> ReadLog()
    {
        lock (logging)
            return [.. new[] { In("log.old.txt"), In("log.txt") }.Where(File.Exists).SelectMany(File.ReadLines)];
    }

    public void Dispose() => claim.Dispose();

    static ServerStartException CannotWrite(string path, Exception error) =>
        new($"The server can't keep its data in {path}: {error.Message}", error);

    void WriteSettings(ServerSettings settings)
    {
        using var compact = JsonDocument.Parse(RecordJson.Write(settings));
        Write(In("settings.json"), JsonSerializer.Serialize(compact, new JsonSerializerOptions { WriteIndented = true }));
    }

    string In(string name) => System.IO.Path.Combine(Path, name);

    /// <summary>Windows refuses while somebody reads the old file, as a game that looks for the address does again and again.</summary>
    static void Replace(string file)
    {
        for (var triesLeft = OperatingSystem.IsWindows() ? 50 : 0; ; triesLeft--)
        {
            try
            {
                File.Move(file + ".new", file, overwrite: true);
                return;
            }
            catch (Exception error) when (triesLeft > 0 && error is IOException or UnauthorizedAccessException)
            {
                Thread.Sleep(10);
            }
        }
    }

    // By renaming, so that nobody ever reads half a file.
    void Write(string file, string text)
    {
        try
        {
            File.WriteAllText(file + ".new", text);
            Replace(file);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw CannotWrite(Path, error);
        }
    }
}
