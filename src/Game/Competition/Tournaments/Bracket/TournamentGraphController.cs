using System.Collections;

namespace Harbinet.Tournament;

public enum GraphFillAnimation
{
    None = 0,
    Fast = 1,
    Normal = 2,
}

/// <summary>The bracket: it fills the columns from what was left after each round, and shows the newest one as it is decided.</summary>
public sealed class TournamentGraphController : Component
{
    /// <summary>From here on a column is decided before the player's eyes at every visit.</summary>
    const int FirstFinalPhase = 3;

    public TournamentGroup[][] phases = [];
    public ScrollRect scroll = null!;
    public List<Button> mainButtons = [];
    public CanvasGroup canvasGroup = null!, buttonsGroup = null!;
    public float snapDuration = 1;

    Sprite[] pics = [];
    Sprite? playerPic;

    public void SetPics(Sprite[] pics, Sprite? playerPic) => (this.pics, this.playerPic) = (pics, playerPic);

    /// <summary>Every box empty, and nothing under way.</summary>
    public void ResetGraph()
    {
        StopAllRoutines();
        Tweens.Kill(scroll);
        SetInteractable(true);
        foreach (var group in phases.SelectMany(static phase => phase))
            group.ResetGroup();
        ScrollTo(static () => 0.5f, 0);
    }

    /// <summary>An empty bracket can be seen, too.</summary>
    public void Show()
    {
        canvasGroup.TweenFade(1, 0.5);
        buttonsGroup.TweenFade(1, 1);
    }

    /// <summary>The draw: the teams come into the first column one by one.</summary>
    public void StartTournamentAnimation(int[] finalIndexes, int userID, Action callback)
    {
        canvasGroup.TweenFade(1, 0.5);
        buttonsGroup.Alpha = 0;
        SetInteractable(false);
        StartRoutine(Draw());

        IEnumerator Draw()
        {
            yield return ScrollTo(static () => 0, 1);
            foreach (var (place, team) in finalIndexes.Index())
            {
                var group = phases[0][place / 2];
                if (place % 2 == 0)
                    group.SetPicUp(PictureOf(team, userID), team, hasUser: false, withAnimation: true);
                else
                    group.SetPicDown(PictureOf(team, userID), team, hasUser: false, withAnimation: true);
                // Sixteen take no longer than eight.
                yield return new WaitForSeconds(Chance.Between(0.2f, 0.4f) * 8 / finalIndexes.Length);
            }

            Place(finalIndexes, userID);
            buttonsGroup.TweenFade(1, 0.5);
            SetInteractable(true);
            yield return ScrollTo(() => SnapOf(0), 0.5);
            callback();
        }
    }

    /// <param name="indexes">The teams that were left after so many rounds; without them the column stays empty.</param>
    public void FillGraphColumn(int phaseIndex, int[]? indexes, int userID, GraphFillAnimation animationMode, Action? endAnimationAction)
    {
        Show();
        StartRoutine(Fill());

        IEnumerator Fill()
        {
            if (indexes is null)
            {
                endAnimationAction?.Invoke();
                yield break;
            }

            if (phaseIndex == 0)
            {
                Place(indexes, userID);
            }
            else
            {
                var former = phases[phaseIndex - 1];
                yield return new WaitUntil(() => Array.TrueForAll(former, static group => group.Inited));
                if (animationMode == GraphFillAnimation.None && phaseIndex < FirstFinalPhase)
                    foreach (var group in former)
                        group.SetResult(indexes.Contains(group.SpriteIndex1));
                else
                    yield return Decide(former, indexes, userID);
            }

            yield return ScrollTo(() => indexes.Contains(userID) ? SnapOf(phaseIndex) : 0.5f,
                animationMode == GraphFillAnimation.None ? 0 : snapDuration);
            endAnimationAction?.Invoke();
        }
    }

    /// <summary>The player's own match first.</summary>
    IEnumerator Decide(TournamentGroup[] groups, int[] winners, int userID)
    {
        SetInteractable(false);
        yield return ScrollTo(() => SnapOf(Array.IndexOf(phases, groups)), 0);
        var own = winners.Contains(userID) ? Array.Find(groups, static group => group.HasUser) : null;
        var left = groups.Length;
        foreach (var group in groups.OrderByDescending(group => group == own))
        {
            group.Animate(GraphFillAnimation.Normal, winners.Contains(group.SpriteIndex1), () => left--);
            yield return new WaitForSeconds(group == own ? 1 : 0.5);
        }

        yield return new WaitUntil(() => left == 0);
        SetInteractable(true);
    }

    void Place(int[] teams, int userID)
    {
        foreach (var (place, group) in phases[0].Index())
        {
            if (2 * place + 1 >= teams.Length)
                break;
            var (up, down) = (teams[2 * place], teams[2 * place + 1]);
            group.SetPicUp(PictureOf(up, userID), up, up == userID, withAnimation: false);
            group.SetPicDown(PictureOf(down, userID), down, down == userID, withAnimation: false);
        }
    }

    Sprite? PictureOf(int team, int userID) => team == userID ? playerPic : pics.Length == 0 ? null : pics[team % pics.Length];

    /// <summary>Where the scroll shows the player's box of a column, or its first.</summary>
    float SnapOf(int phase)
    {
        var group = Array.Find(phases[phase], static group => group.HasUser) ?? phases[phase][0];
        var hidden = BracketLayout.UprightWidth - scroll.RectTransform.Width;
        return hidden <= 0 ? 0.5f : Math.Clamp(0.5f + group.RectTransform.AnchoredPosition.X / hidden, 0, 1);
    }

    /// <summary>It takes time only where the bracket is wider than the window.</summary>
    object? ScrollTo(Func<float> position, double seconds) => scroll.BringTo(position, scroll.Horizontal ? seconds : 0);

    void SetInteractable(bool interactable) => mainButtons.ForEach(button => button.Interactable = interactable);
}
