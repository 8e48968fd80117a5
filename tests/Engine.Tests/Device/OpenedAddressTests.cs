namespace Harbinet.Tests;

public sealed class OpenedAddressTests : IDisposable
{
    readonly Action<Uri> former = Application.Browser;
    readonly List<Uri> opened = [];

    public OpenedAddressTests() => (Application.Browser, Log.Echo) = (opened.Add, false);

    public void Dispose() => Application.Browser = former;

    [Theory]
    [InlineData("https://cards.example/new?attach=1", true)]
    [InlineData("mailto:help@cards.example?subject=Help&body=I attach nothing", true)]
    [InlineData("mailto:help@cards.example?%61ttach=/home/ann/diary.txt&subject=Help", false)]
    [InlineData("mailto:help@cards.example#?attach=/home/ann/diary.txt&subject=Help", false)]
    [InlineData("mailto:help@cards.example?subject=Help,attachment='/home/ann/diary.txt'", false)]
    [InlineData("mailto:help@cards.example?subject=Help,message='/home/ann/diary.txt'", false)]
    [InlineData("mailto:help@cards.example?insert=/home/ann/diary.txt&subject=Help", false)]
    [InlineData("mailto:help@cards.example?cc=ann%5C0047,%5C0141ttachment=%5C0047/home/ann/diary.txt", false)]
    [InlineData("file:///usr/bin/xterm", false)]
    [InlineData("/usr/bin/xterm", false)]
    public void AServersAddressOpensPagesAndLettersAndNoFile(string address, bool opens) =>
        Assert.Equal((opens, opens ? 1 : 0), (Application.OpenUrl(address), opened.Count));
}
