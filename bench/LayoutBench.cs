using System.Diagnostics;
using Harbinet.Engine;

namespace Harbinet.Bench;

/// <summary>
/// Laying out a screen of 600 elements: a column of 60 rows with an icon, texts and a button each. First everything, then
/// after one text has grown, then with nothing changed.
/// </summary>
[Bench("layout")]
static class LayoutBench
{
    const int Rows = 60;
    const int PerRow = 9;

    public static void Run(string[] args)
    {
        var rounds = args.Length > 0 ? int.Parse(args[0]) : 2000;
        World.Reset();
        var screen = SceneObject.Rect("screen").RectTransform!;
        screen.SetSize(new(1080, 1920));
        screen.SceneObject.AddComponent<VerticalLayoutGroup>(group => (group.Spacing, group.ChildForceExpandHeight) = (4, false));
        var elements = new List<LayoutElement>();
        for (var i = 0; i < Rows; i++)
        {
            var row = SceneObject.Rect("row", screen);
            row.AddComponent<HorizontalLayoutGroup>(group => (group.Padding, group.Spacing) = (new Padding(8), 6));
            for (var j = 0; j < PerRow; j++)
                elements.Add(SceneObject.Rect("element", row.Transform).AddComponent<LayoutElement>(element =>
                    (element.PreferredWidth, element.PreferredHeight, element.FlexibleWidth) = (40 + j * 5, 24, j % 3 == 0 ? 1 : -1)));
        }

        World.Step(0.016);
        Console.WriteLine($"{Rows * (PerRow + 1)} elements       µs each   bytes each");
        for (var warming = 0; warming < 3; warming++)
        {
            Console.WriteLine(warming == 0 ? "cold" : "warm");
            Measure("all, another width", rounds, i =>
            {
                screen.SetSize(new(1080 + i % 2, 1920));
                LayoutRebuilder.ForceRebuildImmediate(screen);
            });
            Measure("one element grows", rounds, i =>
            {
                elements[i % elements.Count].PreferredWidth = 50 + i % 7;
                LayoutRebuilder.RebuildMarked();
            });
            Measure("nothing changed", rounds, static _ => LayoutRebuilder.RebuildMarked());
        }
    }

    static void Measure(string name, int rounds, Action<int> work)
    {
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var watch = Stopwatch.StartNew();
        for (var i = 0; i < rounds; i++)
            work(i);
        var elapsed = watch.Elapsed;
        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        Console.WriteLine($"  {name,-22}{elapsed.TotalMicroseconds / rounds,8:0.0}{(double)bytes / rounds,13:0}");
    }
}
