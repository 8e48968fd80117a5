using System.Diagnostics;

namespace Harbinet.Tests;

public sealed class LiveWindowsTests
{
    [WindowFact]
    public void TwoWindowsPlayOnAfterTheServerAndOneOfThemWereKilled()
    {
        var program = Path.Combine(AppContext.BaseDirectory, "zivazo-windows.dll");
        using var proof = Process.Start(new ProcessStartInfo("dotnet", [program, "brief"]) { RedirectStandardOutput = true })!;
        var said = proof.StandardOutput.ReadToEnd();
        proof.WaitForExit();
        Assert.True(proof.ExitCode == 0, said);
    }
}
