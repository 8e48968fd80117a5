using Harbinet.App;
using Harbinet.Desktop;

return Player.Run(args, GameStart.Run);
