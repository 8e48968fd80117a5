// Every feature adds to these.
global using Harbinet.Server.Configuration;
global using Harbinet.Server.Startup;
global using Harbinet.Server.Support;
global using static Harbinet.Server.Players.GradeExtension;
