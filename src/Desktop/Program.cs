using Harbinet.App;
using Harbinet.Desktop;
using Harbinet.Protocol;
using Harbinet.Server.Host;

if (args is not [StartCommand.Server, .. var options])
    return GameProgram.Run(args, GameStart.Run, showCover: GameStart.ShowCover);
Terminal.Open();
return ServerProgram.Main(options).GetAwaiter().GetResult();
