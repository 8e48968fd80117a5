using Harbinet.App;
using Harbinet.Desktop;
using Harbinet.Engine;
using Harbinet.Protocol;
using Harbinet.Server.Host;

if (args is [PictureTrial.Command, var folder])
    return PictureTrial.Run(folder);
if (args is [PhotographReader.Command])
    return PhotographReader.Run();
if (args is not [StartCommand.Server, .. var options])
    return GameProgram.Run(args, GameStart.Run, showCover: GameStart.ShowCover);
Terminal.Open();
return ServerProgram.Main(options).GetAwaiter().GetResult();
