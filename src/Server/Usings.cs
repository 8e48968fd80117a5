// What travels between the server and its games.
global using Harbinet.Protocol;

// Every feature adds to these.
global using Harbinet.Server.Configuration;
global using Harbinet.Server.Startup;
global using Harbinet.Server.Support;

// More of what travels.
global using Zivazo;

// A player's grade, and what is listed by grade.
global using static Harbinet.Foundation.NearestExtension;
global using static Harbinet.Server.Players.GradeExtension;

global using RecordJson = Harbinet.Foundation.RecordJson;
