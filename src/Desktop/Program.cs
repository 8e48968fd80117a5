using Harbinet.App;
using Harbinet.Desktop;

return GameProgram.Run(args, GameStart.Run, showCover: GameStart.ShowCover);
