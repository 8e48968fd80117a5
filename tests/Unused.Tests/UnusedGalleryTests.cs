using Harbinet.Ui.Gallery;

namespace Harbinet.Tests;

public sealed class UnusedGalleryTests
{
    public static TheoryData<string> Galleries()
    {
        UnusedScenes.Register();
        return [.. SceneManager.Registered.Where(name => name.StartsWith("Gallery.")).Order()];
    }

    [Theory]
    [MemberData(nameof(Galleries))]
    public void ShowsBothWaysAndWritesNothingWhileNothingHappens(string name) =>
        new Ui.GalleryTests().ShowsBothWaysAndWritesNothingWhileNothingHappens(name);
}
