using System.Diagnostics;

namespace Harbinet.Server.Host;

/// <summary>The program when it is given a command: it asks the server that uses the folder, or opens the folder itself.</summary>
static class CommandProgram
{
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    /// <returns>The exit code.</returns>
    public static async Task<int> Run(ServerOptions options, Func<IEnumerable<Feature>> extraFeatures)
    {
        if (!File.Exists(Path.Combine(options.Folder, DatabaseFile.Name)))
            throw new ServerStartException(
                $"No server has kept anything in {options.Folder} that you may read: choose another folder with --data.");
        var (text, isDone) = await Carry(new(options.Command, Environment.CurrentDirectory), options, extraFeatures);
        if (text.Length > 0)
            await (isDone ? Console.Out : Console.Error).WriteLineAsync(text);
        return isDone ? 0 : 1;
    }

    /// <summary>The commands, of which only a core knows.</summary>
    public static string Help(Func<IEnumerable<Feature>> extraFeatures)
    {
        using var database = DatabaseFile.InMemory();
        var parts = new ServerParts(new(), database, Catalogue.Shipped(), TimeProvider.System, new(), new(static (_, _) => { }))
        {
            ExtraFeatures = extraFeatures,
        };
        return new ServerCore(parts).Run(server => server.Commands.Help);
    }

    // A server that is just coming up or leaving holds the folder, but can't be asked.
    static async Task<(string Text, bool IsDone)> Carry(
        CommandRequest command, ServerOptions options, Func<IEnumerable<Feature>> extraFeatures)
    {
        for (var waited = Stopwatch.StartNew(); waited.Elapsed < Patience; await Task.Delay(100))
        {
            using var folder = DataFolder.Take(options.Folder);
            if (folder is not null)
                return CarryAlone(command, options, folder, extraFeatures);
            if (HomeServer.Running(options.Folder) is not { } running)
                continue;
            try
            {
                return await CommandDoor.Ask(running.Address, options.Folder, command);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // The next round asks the server again, or opens the folder if the server has left.
            }
            catch (TaskCanceledException)
            {
                // A server that stands still, as after Ctrl+Z, may yet do what it was asked for.
                break;
            }
        }

        throw new ServerStartException($"The server in {options.Folder} doesn't answer.");
    }

    static (string Text, bool IsDone) CarryAlone(
        CommandRequest command, ServerOptions options, DataFolder folder, Func<IEnumerable<Feature>> extraFeatures)
    {
        var log = new ServerLog((level, text) => folder.WriteLog($"{DateTime.UtcNow:u} {level}: {text}"));
        var parts = ServerHost.PartsOf(folder.ReadSettings(options), options, folder, log, extraFeatures);
        using var database = parts.Database;
        return new ServerCore(parts).Command(command);
    }
}
