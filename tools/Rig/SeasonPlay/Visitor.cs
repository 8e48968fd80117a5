using System.Numerics;
using Harbinet.Engine;
using Harbinet.MiniGames;
using Harbinet.Tools.RandomPlay;

namespace Harbinet.Tools.SeasonPlay;

/// <summary>Looks at a screen as somebody does who wants to know what it is for: takes what can be had, then presses what is new.</summary>
sealed class Visitor(Session session, Hands hands)
{
    /// <summary>They would end what the player is about to see more of.</summary>
    static readonly string[] Avoided = ["AccountDeletion_Row", "leave club", "connect", "leave-yes", "quit"];

    /// <summary>How the names of buttons begin that give something, or help on.</summary>
    static readonly string[] Promising =
    [
        "collect", "take", "redeem", "open floor", "open chest", "open-weekly",
        "Continue", "Tap to continue", "unwrap", "understood", "tutorial next",
        "tour-next", "go on", "save", "build", "hire", "found", "choose", "feed",
        "throw", "join", "buy freeSpin", "ticket 2", "press-", "gift-", "state",
    ];

    static readonly string[] Words = ["Lantern Aces", "Night Owls", "Les Capots", "Salt and Pepper", "Late Tricks", "Seven Aces"];

    const string Hand = "hosts/hand-cursor", Badge = "ui/badge";

    const int MostOfOneKind = 5;

    /// <summary>What led to a question for money, and what was too dear today.</summary>
    readonly HashSet<string> costsMoney = [], tooDear = [];

    string lastPressed = "";
    bool isReadingUp, isShopping;

    GameRig Rig => session.Rig;

    /// <summary>What was too dear may not be today.</summary>
    public void BeginADay() => tooDear.Clear();

    static bool IsAskedForMoney => SceneManager.FindObject(Billing.PurchaseSheet.Name) is not null;

    public static bool Avoids(Target target) => Avoided.Contains(target.Name) || (IsAskedForMoney && target.Name == "confirm");

    /// <summary>The number or mark on the badge, or the hand that points there; null without one.</summary>
    public static string? BadgeOf(Target target)
    {
        var pictures = target.Object.GetComponentsInChildren<Image>().Where(static image => image.Enabled).ToArray();
        return Array.Find(pictures, image => image.Sprite == Sprites.Get(Badge) && IsOn(target, image)) is { } badge
            ? badge.GetComponentInChildren<TextLabel>()?.Text
            : Array.Exists(pictures, static image => image.Sprite == Sprites.Get(Hand)) ? "hand"
            : null;
    }

    /// <summary>Until the player is back at the home or at a table, or has seen enough.</summary>
    /// <param name="eachClick">
    /// What else the player has an eye on. Whoever came for a badge takes what is there, and buys no more of it.
    /// </param>
    public void LookAround(int clicks, Action? eachClick = null)
    {
        isShopping = eachClick is null;
        var tried = new Dictionary<string, int>();
        for (; clicks > 0 && Rig.Scene != Inspection.Home && !session.IsAtTheTable; clicks--)
        {
            if (!(DeclinesToPay() || WatchesAClip() || PlaysAMiniGame(tried) || PressesSomething(tried)))
                hands.GoBack();
            session.Wait(session.Between(0.6, 2.5));
            if (Rig.Scene is "ActionDeniedCurrencyPopup" or "ActionDeniedGiftPopup" or "ActionDeniedVideoPopup" or "NotEnoughStarsPopup")
                tooDear.Add(lastPressed);
            eachClick?.Invoke();
        }
    }

    /// <summary>Nobody here pays, or asks for the same price twice. Tickets cost money only while there is none.</summary>
    bool DeclinesToPay()
    {
        if (!IsAskedForMoney || !hands.ClickNamed("cancel"))
            return false;
        if (!lastPressed.Contains("/ticket "))
            costsMoney.Add(lastPressed);
        return true;
    }

    /// <summary>Watches a clip to its end, for the prize.</summary>
    bool WatchesAClip()
    {
        if (!IsPlaying())
            return false;
        session.WaitUntil(static () => !IsPlaying(), within: 45);
        return !IsPlaying();

        static bool IsPlaying() => Reach.Pressables().Exists(static target => target.Name == "clip close");
    }

    bool PlaysAMiniGame(Dictionary<string, int> tried)
    {
        if (hands.Scratch())
        {
            // There may be more tickets, here or of another kind, which can be had once this one has gone.
            tried.Clear();
            session.Wait(TicketConfigs.CycleTime);
            return true;
        }

        if (!Rig.Active<CardEventHandlerRedOrBlack>().Any(static card => card.Enabled))
            return false;
        session.Diary.Step("guesses a colour");
        Rig.GuessColour(session.Happens(0.5));
        return true;
    }

    /// <summary>The bar and the menu around a screen are left alone: they would lead away from it.</summary>
    bool PressesSomething(Dictionary<string, int> tried)
    {
        // Some screens show first what has happened.
        if (!session.WaitUntil(() => Untried().Count > 0, within: 6))
            return false;
        var (targets, hand) = (Untried(), FingerTip());
        var next = targets.MaxBy(Appeal);
        if (Appeal(next) < 1 && session.Happens(0.4) && ReadsOn(() => Untried().Exists(target => Appeal(target) >= 1)))
            return true;
        lastPressed = hands.KeyOf(next);
        tried[lastPressed] = tried.GetValueOrDefault(lastPressed) + 1;
        hands.Click(next);
        if (IsEmptyField(next))
            Keyboard.Type(session.AnyOf(Words));
        return true;

        double Appeal(Target target) => hand is { } tip && Vector2.Distance(tip, target.At) < 0.15f * Screen.Height
            ? 5 - Vector2.Distance(tip, target.At) / Screen.Height
            : BadgeOf(target) is not null ? 3
            : IsEmptyField(target) ? 2
            : IsPromising(target) ? 2 - 0.1 * tried.GetValueOrDefault(hands.KeyOf(target))
            : Math.Pow(session.Chance.NextDouble(), 1 + Math.Sqrt(hands.Presses.GetValueOrDefault(hands.KeyOf(target))));

        List<Target> Untried() => Reach.Pressables().FindAll(target => target.Object.Scene == SceneManager.ActiveScene && !Avoids(target)
            && (isShopping || IsPromising(target) || !target.Name.StartsWith("buy "))
            && hands.KeyOf(target) is var key && !costsMoney.Contains(key) && !tooDear.Contains(key)
            && tried.GetValueOrDefault(key) < (IsPromising(target) ? MostOfOneKind : 1));
    }

    /// <summary>The badge lies on the target, and not on a button within it.</summary>
    static bool IsOn(Target target, Image badge)
    {
        var at = badge.Transform;
        while (at is not null && at.SceneObject != target.Object && !at.SceneObject.Components.Any(static it => it is IPointerClickHandler))
            at = at.Parent;
        return at?.SceneObject == target.Object;
    }

    /// <summary>Where a hand on the screen points.</summary>
    static Vector2? FingerTip()
    {
        var hand = SceneManager.ActiveScene.Roots.SelectMany(static root => root.GetComponentsInChildren<Image>())
            .FirstOrDefault(static image => image is { Enabled: true, Color.A: > 0.5f } && image.Sprite == Sprites.Get(Hand))
            ?.RectTransform;
        return hand?.TransformPoint(new Vector2(hand.Rect.XMin + hand.Rect.Width * 0.2f, hand.Rect.YMin + hand.Rect.Height * 0.9f));
    }

    /// <summary>Leafs through the screen's largest list, to its end or its beginning, until something catches the eye.</summary>
    bool ReadsOn(Func<bool> isCaught)
    {
        var list = SceneManager.ActiveScene.Roots.SelectMany(static root => root.GetComponentsInChildren<ScrollRect>()).Where(IsLong)
            .MaxBy(static list => list.RectTransform.Width * list.RectTransform.Height);
        if (list is null)
            return false;
        isReadingUp = !isReadingUp;
        Vector2? before = null;
        for (var page = 0; page < 12 && list.IsPresent() && list.NormalizedPosition != before && !isCaught(); page++)
        {
            before = list.NormalizedPosition;
            hands.Scroll(list.Transform.TransformPoint(list.RectTransform.Rect.Center), isReadingUp ? 4 : -4);
            session.Wait(0.6);
        }

        return true;
    }

    static bool IsLong(ScrollRect list) => list.Content is { } content
        && ((list.Vertical && content.Height > list.RectTransform.Height + 10)
            || (list.Horizontal && content.Width > list.RectTransform.Width + 10));

    static bool IsEmptyField(Target target) => target.Object.GetComponent<InputField>() is { Text: "" };

    /// <summary>To "act" on the news is to take their present.</summary>
    static bool IsPromising(Target target) => target.Name is "cook" or "open" or "act"
        || (!target.Name.StartsWith("throw away") && Array.Exists(Promising, target.Name.StartsWith));
}
