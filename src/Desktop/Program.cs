using Harbinet.App;
using Harbinet.Desktop;

return GameProgram.Run(args, GameStart.Run, prepare: GameStart.Prepare, showCover: GameStart.ShowCover);
