using Harbinet.Zivazo.Core.DataModel;

namespace ZivazoV2;

/// <summary>The parts of the table that a step takes out of the shade.</summary>
[Flags]
public enum LessonLight
{
    None = 0,
    Partner = 1,
    Hand = 2,
    Trick = 4,
    Panel = 8,
    Score = 16,
}

/// <summary>One thing that the host explains. A step that names neither cards nor buttons is only read.</summary>
/// <param name="Key">The key of its words; with "_title" after it, that of its title.</param>
public sealed record LessonStep(string Key, GuideMoment Moment, LessonLight Lit = LessonLight.None)
{
    /// <summary>The cards that may be played. The hand points at the first that the learner holds.</summary>
    public int[] Cards { get; init; } = [];

    /// <summary>The names of the buttons that may be pressed. The hand points at the first that can be.</summary>
    public string[] Buttons { get; init; } = [];

    /// <summary>A suit to show under the words, from the strongest card on, with the points of each.</summary>
    public int[] Ranking { get; init; } = [];

    public string Pose { get; init; } = "pointing";

    public bool IsOnlyRead => Cards.Length + Buttons.Length == 0;
}

/// <summary>The lesson: one idea for each trick.</summary>
public static class LessonScript
{
    public static LessonStep[] For(GameMode mode) =>
    [
        new("lesson_team", GuideMoment.Dealt, LessonLight.Partner) { Pose = "welcome" },
        .. mode == GameMode.Coinche ? Auction : Taking,
        Play("lesson_trumps", "J♥") with { Ranking = LessonDeal.Cards("J♥ 9♥ A♥ 10♥ K♥ Q♥ 8♥ 7♥") },
        Play("lesson_suits", "A♠") with { Ranking = LessonDeal.Cards("A♠ 10♠ K♠ Q♠ J♠ 9♠ 8♠ 7♠"), Pose = "thumbs-up" },
        Play("lesson_partner", "7♠"),
        Play("lesson_follow", "10♣") with { Pose = "thumbs-up" },
        Play("lesson_trump_in", "8♥ 7♥"),
        Play("lesson_pair", "K♥ Q♥") with { Pose = "thumbs-up" },
        Play("lesson_last_trick", "Q♥ K♥ 9♥"),
        new(mode == GameMode.Coinche ? "lesson_score_coinche" : "lesson_score", GuideMoment.DealOver, LessonLight.Score)
        {
            Pose = "thumbs-up"
        },
    ];

    /// <summary>A learner who passes loses nothing: the partner takes.</summary>
    static LessonStep[] Taking =>
    [
        new("lesson_take", GuideMoment.Bid, LessonLight.Hand | LessonLight.Trick | LessonLight.Panel) { Buttons = ["take", "pass"] },
    ];

    /// <summary>The others all pass, so there is no deal without the learner's bid.</summary>
    static LessonStep[] Auction =>
    [
        new("lesson_bid", GuideMoment.Bid, LessonLight.Hand)
        {
            Buttons = ["bid", "suit_hearts", $"value-{(int)TargetScoreZivazoCoinche.A80}"]
        },
        new("lesson_declare", GuideMoment.Declaration, LessonLight.Hand | LessonLight.Panel)
        {
            Buttons = ["declare", "not-now", "declaration-0"]
        },
    ];

    static LessonStep Play(string key, string cards) => new(key, GuideMoment.Card, LessonLight.Trick) { Cards = LessonDeal.Cards(cards) };
}
