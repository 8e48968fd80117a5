global using Harbinet.Robots;
global using Xunit;
