using Harbinet.Desktop;

namespace Harbinet.Tests;

public sealed class GameOptionsTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData("laptop:7350\r\n", "laptop:7350")]
    [InlineData(" \n", null)]
    [InlineData(null, null)]
    public void A_file_beside_the_game_names_its_server(string? written, string? expected)
    {
        if (written is not null)
            File.WriteAllText(Path.Combine(folder, "server.txt"), written, System.Text.Encoding.Unicode);
        Assert.Equal(expected, GameOptions.ServerNamedIn(folder));
    }
}
