using System.Globalization;

namespace Harbinet.Server.Host;

public static class ServerProgram
{
    /// <returns>The exit code.</returns>
    public static async Task<int> Run(string[] args, Func<IEnumerable<Feature>> extraFeatures)
    {
        // What it writes is data, or read by whoever runs it, wherever that is.
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        try
        {
            // Otherwise Windows writes question marks for most of the world's letters, which players' names and folders are made of.
            if (OperatingSystem.IsWindows())
                Console.OutputEncoding = System.Text.Encoding.UTF8;
            // The friends' program may have been copied to a server's machine without the rest of its folder.
            if (!Directory.Exists(Catalogue.Shipped().Folder))
                throw new ServerStartException("The server can't start without what lies beside its program: copy the whole folder.");
            var options = ServerOptions.Parse(args);
            if (options.WantsHelp)
            {
                Console.WriteLine(ServerOptions.Help + Environment.NewLine + CommandProgram.Help(extraFeatures));
                return 0;
            }

            if (options.Command.Length > 0)
                return await CommandProgram.Run(options, extraFeatures);
            if (options.IsHome)
                Detach();
            using var folder = DataFolder.Take(options.Folder);
            if (folder is null)
            {
                Console.Error.WriteLine($"Another server is using {options.Folder}.");
                return HomeServer.AlreadyRunning;
            }

            await ServerHost.Run(options, folder, extraFeatures);
            return 0;
        }
        catch (ServerStartException error)
        {
            Console.Error.WriteLine(error.Message);
            return 1;
        }
    }

    public static Task<int> Main(string[] args) => Run(args, () => []);

    // In a session of its own, the home server outlives the game that started it and that game's terminal.
    static void Detach()
    {
        if (!OperatingSystem.IsWindows())
            _ = setsid();
    }

    [System.Runtime.InteropServices.DllImport("libc")]
    static extern int setsid();
}
