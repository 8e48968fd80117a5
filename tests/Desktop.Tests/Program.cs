using System.Numerics;
using Harbinet.Desktop;
using Harbinet.Engine;

namespace Harbinet.Tests;

/// <summary>The tests start this program again, in roles that need a process of their own.</summary>
static class Program
{
    static int Main(string[] args) => args switch
    {
        ["window", .. var options] => GameProgram.Run(options, _ => TwoColours(), wakesServer: false),
        ["cover", var colour] => GameProgram.Run([], static _ => Thread.Sleep(Timeout.Infinite), wakesServer: false, showCover: () => OneColour(colour)),
        ["settings", var folder] => WriteSettings(folder),
        _ => 0,
    };

    static void OneColour(string colour) => Halves(colour, colour);

    static void TwoColours() => Halves("#FF0000", "#00FF00");

    static void Halves(string left, string right)
    {
        var canvas = SceneObject.Rect("Canvas");
        canvas.AddComponent<Canvas>();
        Half("Left", 0, Color.Hex(left));
        Half("Right", 0.5f, Color.Hex(right));

        void Half(string name, float from, Color color)
        {
            var half = SceneObject.Rect(name, canvas.Transform);
            half.RectTransform!.Stretch();
            half.RectTransform.AnchorMin = new Vector2(from, 0);
            half.RectTransform.AnchorMax = new Vector2(from + 0.5f, 1);
            half.AddComponent<Image>(image => image.Color = color);
        }
    }

    static int WriteSettings(string folder)
    {
        Preferences.Open(folder);
        for (var i = 1; ; i++)
        {
            Preferences.SetInt("count", i);
            Preferences.SetString("text", $"number {i}");
            Console.WriteLine(i);
        }
    }
}
