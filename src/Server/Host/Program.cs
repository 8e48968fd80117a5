namespace Harbinet.Server.Host;

static class Program
{
    static async Task<int> Main(string[] args)
    {
        if (args.Contains("--help") || args.Contains("-h"))
        {
            Console.WriteLine(ServerOptions.Help);
            return 0;
        }

        try
        {
            var options = ServerOptions.Parse(args);
            if (options.IsHome)
                Detach();
            using var folder = DataFolder.Take(options.Folder);
            if (folder is null)
            {
                Console.Error.WriteLine($"Another server is using {options.Folder}.");
                return HomeServer.AlreadyRunning;
            }

            await ServerHost.Run(options, folder);
            return 0;
        }
        catch (ServerStartException error)
        {
            Console.Error.WriteLine(error.Message);
            return 1;
        }
    }

    // In a session of its own, the home server outlives the game that started it and that game's terminal.
    static void Detach()
    {
        if (!OperatingSystem.IsWindows())
            _ = setsid();
    }

    [System.Runtime.InteropServices.DllImport("libc")]
    static extern int setsid();
}
