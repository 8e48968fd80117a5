using Harbinet.Competition;

namespace Harbinet.Tournament;

/// <summary>An older row of cups, which rolls to its end by itself until it is touched.</summary>
public sealed class TrophiesScrollController : Component, IPointerDownHandler
{
    const int Fewest = 4;

    public ScrollRect scroll = null!;
    public Element trophyTemplate = Cup();
    public List<UITrophy> currentTrophies = [];

    public bool animating { get; private set; }

    public static List<TrophiesConfig.Trophy> FillListWithEmpties(List<TrophiesConfig.Trophy>? list, int minCount)
    {
        list ??= [];
        while (list.Count < minCount)
            list.Insert(0, new(null, ""));
        return list;
    }

    public void InitAll(List<TrophiesConfig.Trophy> list, bool animate)
    {
        currentTrophies = [];
        Show(list, animate);
    }

    /// <summary>With empty places in front of a short row.</summary>
    public void Init(List<TrophiesConfig.Trophy>? list, bool animate)
    {
        Show(FillListWithEmpties(list, Fewest), animate);
        foreach (var empty in currentTrophies.Skip(Fewest).Where(static view => view.Empty).ToArray())
        {
            currentTrophies.Remove(empty);
            Destroy(empty.SceneObject);
        }
    }

    public void StartAnimation()
    {
        animating = true;
        scroll.TweenHorizontalNormalizedPosition(1, 1).SetDelay(0.5).SetEase(Ease.OutQuad).OnComplete(() => animating = false);
    }

    public void OnPointerDown(PointerEvent e)
    {
        if (!animating)
            return;
        Log.Info($"Kills {Tweens.Kill(scroll)}");
        animating = false;
    }

    static Element Cup() => Driven<UITrophy>(static view => Area(
        Picture("trophies/spade-cup").Size(150, 180).At(new Vector2(0.5f, 0), 0, 60).Out<Image>(image => view.picture = image),
        WhiteText("", Theme.SmallestText).Bottom(44, side: -6).Out<TextLabel>(text => view.nameText = text),
        WhiteText("", 34, color: Theme.Sun).Size(80, 44).At(Vector2.One, -50, -30).Out<TextLabel>(text => view.counterText = text)))
        .Layout(264, 260);

    void Show(List<TrophiesConfig.Trophy> list, bool animate)
    {
        foreach (var (place, trophy) in list.Index())
        {
            if (place == currentTrophies.Count)
                currentTrophies.Add(trophyTemplate(scroll.Content!).GetComponent<UITrophy>()!);
            currentTrophies[place].Init(trophy, 1);
        }

        if (animate)
            StartAnimation();
    }
}
