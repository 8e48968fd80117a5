using Harbinet.Desktop;

namespace Harbinet.Tests;

public sealed class GameOptionsTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData("server.txt", "laptop:7350\r\n", "laptop:7350")]
    [InlineData("server.txt.txt", "laptop", "laptop")]
    [InlineData("server.txt", " \n", null)]
    [InlineData("other.txt", "laptop", null)]
    public void AFileBesideTheGameNamesItsServer(string file, string written, string? expected)
    {
        File.WriteAllText(Path.Combine(folder, file), written, System.Text.Encoding.Unicode);
        Assert.Equal(expected, GameOptions.ServerNamedIn(folder));
    }
}
