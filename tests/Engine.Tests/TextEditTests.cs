namespace Harbinet.Tests;

public sealed class TextEditTests
{
    /// <summary>Texts show the caret as | and a selection's other end as ^.</summary>
    [Theory]
    [InlineData("one two|", "back", "one tw|")]
    [InlineData("one two|", "wordback", "one |")]
    [InlineData("|one two", "worddelete", "|two")]
    [InlineData("o^ne t|wo", "back", "o|wo")]
    [InlineData("o^ne t|wo", "left", "o|ne two")]
    [InlineData("o^ne t|wo", "shiftleft", "o^ne |two")]
    [InlineData("on|e two", "shiftwordright", "on^e |two")]
    [InlineData("hi 👩‍👧|!", "back", "hi |!")]
    [InlineData("e\u0301|a", "left", "|e\u0301a")]
    [InlineData("hi 👩‍👧|", "wordback", "hi |")]
    [InlineData("|e\u0301a 👩‍👧", "worddelete", "|👩‍👧")]
    [InlineData("^abc|", "type xy\tz", "xy z|")]
    [InlineData("abc|", "type defghijklmnop", "abcdefghij|")]
    [InlineData("abcdefgh|", "type 👩‍👧", "abcdefgh|")]
    [InlineData("ab^cd|", "type one\r\ntwo", "abone two|")]
    [InlineData("|", "type \u200Eso\u00ADft\u2028می\u200Cخ", "soft می\u200Cخ|")]
    public void KeysActOnTheText(string before, string action, string after)
    {
        var edit = new TextEdit { Limit = 10 };
        edit.SetText(before.Replace("|", "").Replace("^", ""));
        var caret = before.Replace("^", "").IndexOf('|');
        var anchor = before.Replace("|", "").IndexOf('^');
        edit.Select(anchor < 0 ? caret : anchor, caret);

        switch (action)
        {
            case "back" or "wordback":
                edit.Delete(-1, word: action != "back");
                break;
            case "worddelete":
                edit.Delete(1, word: true);
                break;
            case "left" or "shiftleft":
                edit.Step(-1, word: false, extend: action != "left");
                break;
            case "shiftwordright":
                edit.Step(1, word: true, extend: true);
                break;
            default:
                edit.Insert(action["type ".Length..]);
                break;
        }

        var shown = edit.Text.Insert(edit.Caret, "|");
        if (edit.HasSelection)
            shown = shown.Insert(edit.Anchor + (edit.Anchor > edit.Caret ? 1 : 0), "^");
        Assert.Equal(after, shown);
    }

    [Theory]
    [InlineData(Key.Up)]
    [InlineData(Key.Home, Key.Up, Key.End)]
    public void WhoGoesToTheEndOfAWrappedLineWritesThere(params Key[] keys)
    {
        World.Reset();
        Screen.Resize(400, 300);
        var canvas = SceneObject.Rect("canvas");
        canvas.AddComponent<Canvas>();
        var label = SceneObject.Rect("text", canvas.Transform).AddComponent<TextLabel>();
        (label.FontSize, label.RectTransform.SizeDelta) = (24, new(240, 200));
        var field = canvas.AddComponent<InputField>(it => (it.MultiLine, it.TextLabel, it.Text) = (true, label, "one incomprehensible"));
        field.WriteOn();
        foreach (var key in keys)
        {
            Keyboard.Press(key);
            Keyboard.Release(key);
        }

        Keyboard.Type("!");
        World.Run(0.1);
        Assert.Equal("one! incomprehensible", field.Text);
        World.Reset();
    }

    [Fact]
    public void APasswordKeepsWhatNobodySees()
    {
        var field = new InputField { IsMasked = true };
        field.IsMasked = false;
        field.Text = "so\u00ADft";
        Assert.Equal("so\u00ADft", field.Text);
    }
}
