global using Harbinet.Protocol;
global using Harbinet.Robots;
global using Harbinet.Server;
global using Xunit;
global using Zivazo;
global using RecordJson = Harbinet.Foundation.RecordJson;
