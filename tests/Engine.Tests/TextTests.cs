using System.Numerics;

namespace Harbinet.Tests;

public sealed class TextTests : IDisposable
{
    readonly HeadlessStage stage = new(400, 400);
    readonly Canvas canvas = SceneObject.Rect("canvas").AddComponent<Canvas>();

    public void Dispose() => stage.Dispose();

    TextLabel Label(string text, float width = 300, float height = 100, Action<TextLabel>? setUp = null)
    {
        var target = SceneObject.Rect("label", canvas.Transform);
        target.RectTransform!.SizeDelta = new Vector2(width, height);
        return target.AddComponent<TextLabel>(label =>
        {
            (label.Text, label.FontSize) = (text, 40);
            setUp?.Invoke(label);
        });
    }

    int Lines(TextLabel label) => (int)MathF.Round(label.PreferredHeight / 54.5f);

    /// <summary>Servers write most texts, and setting one of millions of letters would hold up the frame for hours.</summary>
    [Fact]
    public void NoLabelTakesMoreThanAnybodyReads() => Assert.InRange(Label(new string('<', 4_000_000)).Text.Length, 1, 100_000);

    [Theory]
    [InlineData("one two three four", 200, 2)]
    [InlineData("one two three four", 110, 4)]
    [InlineData("one<br>two\nthree", 300, 3)]
    [InlineData("<nobr>one two three</nobr> four", 260, 2)]
    [InlineData("unbreakablyenormousword", 200, 3)]
    [InlineData("10\u00A0000\u00A0000", 100, 3)]
    [InlineData("one two ! four", 165, 3)]
    [InlineData("", 100, 0)]
    public void TextWrapsBetweenWords(string text, float width, int lines) => Assert.Equal(lines, Lines(Label(text, width)));

    [Fact]
    public void TagsChangeTheLookAndUnknownOnesStayText()
    {
        float Width(string text, bool rich = true) => Label(text, setUp: label => label.RichText = rich).PreferredSize.X;
        Assert.Equal(Width("Hello"), Width("<color=#FF0000>Hel</color>lo"), 0.5f);
        Assert.Equal(Width("Hello") * 1.2f, Width("<size=120%>Hello</size>"), 0.5f);
        Assert.InRange(Width("Hello"), 1, Width("<b>Hello</b>") - 1);
        Assert.InRange(Width("x<sup>2</sup>"), 1, Width("x2") - 1);
        Assert.Equal(Width("a <3 b <name> </b>"), Width("a <3 b <name> </b>", rich: false), 0.5f);
        Assert.InRange(Width("<b>x</b>"), 1, Width("<b>x</b>", rich: false) / 2 - 1);
        Assert.Equal(Width("<b>x<lt></b>", rich: false), Width("<b>x<lt></b>".EscapeMarkup()), 0.5f);

        TextSprites.Register("test-square", new Sprite(Texture.Blank(10, 10)));
        Assert.Equal(Width("a") + 40 * 1.15f, Width("a<sprite name=\"test-square\">"), 0.5f);
    }

    [Fact]
    public void AColourTagReachesTheScreen()
    {
        Label("<color=red>I</color>",
            setUp: static label =>
                (label.FontSize, label.Weight, label.Alignment) = (100, FontWeight.ExtraBold, TextAlignment.CapitalCenter));
        Assert.Equal("FF0000FF", stage.Picture().GetPixel(200, 200).ToHex());
    }

    [Theory]
    [InlineData("<color=#FF0000>ש</color><color=#00FF00>ר</color> <color=#0000FF>w</color><color=#FFFF00>n</color>", "00FF00", "FF0000", "0000FF", "FFFF00")]
    [InlineData("<color=#FF0000>ש</color><color=#00FF00>?</color>", "00FF00", "FF0000")]
    [InlineData("<color=#FF0000>ששששששששש</color>", "FFFFFF", "FF0000")]
    public void HebrewRunsToTheLeftAndTheWordsAfterItToTheRight(string text, params string[] fromLeft)
    {
        Label(text, setUp: static label => (label.FontSize, label.Wrapping, label.Overflow) = (80, false, TextOverflow.Ellipsis));
        var pixels = stage.Picture().GetPixels();
        int LeftEdge(string color) =>
            Enumerable.Range(0, pixels.Length).Where(at => pixels[at].ToHex() == color + "FF").Min(static at => at % 400);
        Assert.Equal(fromLeft, fromLeft.OrderBy(LeftEdge));
    }

    [Fact]
    public void CapitalsStandInTheMiddle()
    {
        Label("H", setUp: static label =>
            (label.FontSize, label.Alignment, label.Weight) = (100, TextAlignment.CapitalCenter, FontWeight.Bold));
        var pixels = stage.Picture().GetPixels();
        var rows = Enumerable.Range(0, 400).Where(y => Enumerable.Range(0, 400).Any(x => pixels[y * 400 + x].R > 0.5f)).ToArray();
        Assert.InRange(rows[0] + rows[^1], 397, 401);
        Assert.InRange(rows.Length, 70, 73);
    }

    [Fact]
    public void LongTextShrinksAndThenIsCut()
    {
        var label = Label("Some rather long words", 200, 60, static label =>
        {
            label.AutoSize = true;
            label.MinSize = 10;
            label.MaxSize = 40;
            label.Wrapping = false;
        });
        Assert.InRange(label.ShownSize, 15, 20);
        Assert.False(label.IsCut);

        label.MinSize = 30;
        label.Overflow = TextOverflow.Ellipsis;
        Assert.Equal(30, label.ShownSize);
        Assert.True(label.IsCut);
        label.Text = "Short";
        Assert.Equal((40f, false), (label.ShownSize, label.IsCut));
    }

    [Fact]
    public void TheCaretFindsEveryCharacterAgain()
    {
        const string text = "Fine words\n\nmake AVATARS";
        var label = Label(text, 160, 300);
        for (var i = 0; i <= text.Length; i++)
        {
            var (position, height) = label.GetCaret(i);
            var found = label.GetIndexAt(position + new Vector2(0.1f, height / 2));
            // At a soft line end the same place belongs to two indices.
            Assert.True(found == i || label.GetCaret(found) == label.GetCaret(i), $"{i} came back as {found}");
        }
    }
}
