namespace Harbinet.Tests;

public sealed class DeviceIdTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory().FullName;
    readonly (string Name, string Folder) former = (Application.Profile, Application.PersistentDataPath);

    public void Dispose()
    {
        Application.UseProfile(former.Name, former.Folder);
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void ACopiedProfileIsAnotherDeviceAndAnOlderOneStaysWhatItWas()
    {
        var older = Guid.NewGuid().ToString("N");
        Directory.CreateDirectory(Path.Combine(folder, "own"));
        File.WriteAllText(Path.Combine(folder, "own", "device-id"), older);
        Assert.Equal(older, IdIn("own"));

        Directory.CreateDirectory(Path.Combine(folder, "copy"));
        File.Copy(Path.Combine(folder, "own", "device-id"), Path.Combine(folder, "copy", "device-id"));
        var copy = IdIn("copy");
        Assert.NotEqual(older, copy);
        Assert.Equal((older, copy), (IdIn("own"), IdIn("copy")));
    }

    string IdIn(string profile)
    {
        Application.UseProfile(profile, Path.Combine(folder, profile));
        return Application.DeviceId;
    }
}
