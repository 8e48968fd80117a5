using System.IO.Compression;
using System.Text;
using Harbinet.App;
using Harbinet.Backend;
using Harbinet.Engine;
using Harbinet.Protocol;
using SkiaSharp;

namespace Harbinet.Tests;

[Collection("engine")]
public sealed class PictureTrialTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory().FullName;
    readonly HeadlessStage stage = new();

    public PictureTrialTests()
    {
        PackStore.StartTrial = static folder => HomeServer.StartProgram("zivazo", PictureTrial.Command, folder);
        Photographs.StartReader = static () => HomeServer.StartProgram("zivazo", PhotographReader.Command);
    }

    public void Dispose()
    {
        (PackStore.StartTrial, Photographs.StartReader) = (null, null);
        stage.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>The game would stand still or end, and again at each later start on that server.</summary>
    [Theory]
    [InlineData("parts that show each other", "takes too much")]
    [InlineData("parts in parts", "Stack overflow")]
    [InlineData("a style's conditions in conditions", "Stack overflow")]
    public void APackWithAPictureThatNobodyCanDrawIsRefused(string picture, string reason)
    {
        var parts = picture switch
        {
            "parts that show each other" => "<g id='0'/>" + string.Concat(Enumerable.Range(1, 10)
                .Select(static level => $"<g id='{level}'>{Many($"<use href='#{level - 1}'/>", 10)}</g>")),
            "parts in parts" => Many("<g>", 20_000) + Many("</g>", 20_000),
            _ => $"<style>{Many(":not(", 30_000)}a{Many(")", 30_000)}{{}}</style>",
        };
        var refusal = Assert.Throws<AssetBundleException>(() => Add(parts)).Message;
        Assert.Contains(reason, refusal);
        Assert.Empty(Directory.GetFiles(folder, "*", SearchOption.AllDirectories));

        static string Many(string part, int times) => string.Concat(Enumerable.Repeat(part, times));
    }

    [Fact]
    public void APictureThatIsMerelyBrokenCostsNoOtherPictureOfItsPack() => Add("<g>");

    /// <summary>As it came, it would take 200 MB to draw, and hold up the frame that shows it.</summary>
    [Fact]
    public void ALargePhotographInAPackIsKeptSmaller()
    {
        using var photograph = new SKBitmap(8000, 6000, SKColorType.Rgb565, SKAlphaType.Opaque);
        photograph.Erase(SKColors.Red);
        var jpeg = photograph.Encode(SKEncodedImageFormat.Jpeg, 90).ToArray();
        Add($"<image width='100' height='75' href='data:image/jpeg;base64,{Convert.ToBase64String(jpeg)}'/>");
        var kept = File.ReadAllText(Assert.Single(Directory.GetFiles(folder, "*.svg", SearchOption.AllDirectories)));
        using var plain = SKBitmap.Decode(Convert.FromBase64String(kept.Split("base64,")[1].Split('\'')[0]));
        Assert.InRange(plain.Width, 2000, 3000);
        Assert.EndsWith("'/></svg>", kept);
    }

    [Fact]
    public void AnothersServersPhotographsComeSmallerAndOneThatEndsWhatReadsItCostsNoOther()
    {
        ChosenServer.Line = NetworkLine.To("cards.example")!;
        using var gray = new SKBitmap(8000, 8000, SKColorType.Gray8, SKAlphaType.Opaque);
        gray.Erase(SKColors.Gray);
        var png = gray.Encode(SKEncodedImageFormat.Png, 100).ToArray();
        byte[] icon = [0, 0, 1, 0, 1, 0, .. new byte[8], .. BitConverter.GetBytes(png.Length), 22, 0, 0, 0, .. png];
        var coming = Array.ConvertAll([png, icon, png, icon, png], static encoded => Photographs.Open(() => encoded));
        while (Array.Exists(coming, static it => !it.IsCompleted))
            stage.Step();
        for (var i = 0; i < coming.Length; i++)
            if (i % 2 == 0)
                Assert.Equal((1733, 1733, "808080"), (coming[i].Result.Width, coming[i].Result.Height, coming[i].Result.GetPixel(9, 9).ToHex()[..6]));
            else
                Assert.IsType<InvalidDataException>(coming[i].Exception!.InnerException);
    }

    void Add(string parts)
    {
        var bytes = new MemoryStream();
        using (var zip = new ZipArchive(bytes, ZipArchiveMode.Create))
        using (var picture = zip.CreateEntry("picture.svg").Open())
            picture.Write(Encoding.UTF8.GetBytes($"<svg xmlns='http://www.w3.org/2000/svg'>{parts}</svg>"));
        var added = new PackStore(folder).Add("Group/pack", PackManifest.HashOf(bytes.ToArray()), new MemoryStream(bytes.ToArray()));
        while (!added.IsCompleted)
            stage.Step();
        added.GetAwaiter().GetResult();
    }
}
