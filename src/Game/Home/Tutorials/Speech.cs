namespace Harbinet.Home;

/// <summary>What one of the hosts says: a balloon with the speaker's name on its edge.</summary>
public static class Speech
{
    /// <param name="foot">Room under the words, for a button.</param>
    /// <param name="head">Room over them, for a title.</param>
    public static Element Build(Action<TextLabel> takeName, Action<TextLabel> takeWords, float foot = 0, float head = 0) =>
        Balloon("left", hot: false,
            Text("", 35, align: TextAlignment.MiddleLeft, wrap: true).Named("words").Fill(18, 14 + foot, 10, 34 + head).Out(takeWords),
            NamePlate("", ours: true).Size(190, 54).At(new Vector2(0, 1), 106, -2).Out(takeName)
        ).Containing(Picture("ui/balloon-tail-down").Named("Tail down").At(new Vector2(0.5f, 0), 0, 5).Hidden());

    /// <summary>For a speaker who stands left of the balloon upright, and under it across.</summary>
    public static void PointLeftOrDown(RectTransform speech, bool isWide)
    {
        speech.SceneObject.Find("Tail")!.SetActive(!isWide);
        speech.SceneObject.Find("Tail down")!.SetActive(isWide);
    }
}
