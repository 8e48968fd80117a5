// What travels between the server and its games, and what every feature adds to.
global using Harbinet.Protocol;
global using Harbinet.Server.Configuration;
global using Harbinet.Server.Startup;
global using Harbinet.Server.Support;
global using Zivazo;

// A player's grade, and what is listed by grade.
global using static Harbinet.Foundation.NearestExtension;
global using static Harbinet.Server.Players.GradeExtension;

global using RecordJson = Harbinet.Foundation.RecordJson;
