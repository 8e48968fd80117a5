namespace Harbinet.Tournament;

/// <summary>A match of the bracket: a box with two teams. The last one holds the winner alone.</summary>
public sealed class TournamentGroup : WindowFollower
{
    const float DarkenTime = 0.4f;

    public int teams, phase, index;
    public TeamEmblem upPic = null!, downPic = null!, runner = null!;
    public Image? glow;
    public TournamentAvatarWinAnimator? animator;

    /// <summary>The box that this one's winner goes to; none for the cup's.</summary>
    public TournamentGroup? next;

    bool initedUp, initedLow, hasUserUp, hasUserDown;
    int spriteIndex1 = -1, spriteIndex2 = -1;

    public int SpriteIndex1 => spriteIndex1;

    public bool Inited => initedUp && (initedLow || IsLastPhase);

    public bool HasUser => hasUserUp || hasUserDown;

    bool IsLastPhase => phase == BracketLayout.LastPhase(teams);

    bool GroupIsUpNext => index % 2 == 0;

    public static Element Build(int teams, int phase, int index) => Driven<TournamentGroup>(box =>
    {
        (box.teams, box.phase, box.index) = (teams, phase, index);
        return Area(
            Around("ui/glow-key", 1.3f).Out<Image>(image => box.glow = image),
            Picture(box.IsLastPhase ? "tournament/box-cup" : "tournament/box").Fill(),
            TeamEmblem.Build().At(new Vector2(0.5f), 0, box.IsLastPhase ? -BracketLayout.CupSlot : BracketLayout.Slot)
                .Out<TeamEmblem>(slot => box.upPic = slot),
            TeamEmblem.Build().At(new Vector2(0.5f), 0, -BracketLayout.Slot).Hidden(box.IsLastPhase)
                .Out<TeamEmblem>(slot => box.downPic = slot));
    }).Size(2 * BracketLayout.HalfWidth, 250).Named($"match {phase}-{index}");

    /// <summary>Empty as at the beginning, whatever is under way.</summary>
    public void ResetGroup()
    {
        StopAllRoutines();
        (initedUp, initedLow, hasUserUp, hasUserDown) = (false, false, false, false);
        (spriteIndex1, spriteIndex2) = (-1, -1);
        upPic.Show(null, false);
        downPic.Show(null, false);
        runner.SceneObject.SetActive(false);
        animator?.ResetConnections();
        Glow(false);
    }

    public void SetPicUp(Sprite? sprite, int spriteIndex, bool hasUser, bool withAnimation)
    {
        (spriteIndex1, hasUserUp, initedUp) = (spriteIndex, hasUser, true);
        Fill(upPic, sprite, hasUser, withAnimation);
    }

    public void SetPicDown(Sprite? sprite, int spriteIndex, bool hasUser, bool withAnimation)
    {
        (spriteIndex2, hasUserDown, initedLow) = (spriteIndex, hasUser, true);
        Fill(downPic, sprite, hasUser, withAnimation);
    }

    /// <summary>The player's own match pulses.</summary>
    public void Glow(bool on)
    {
        Tweens.Kill(glow!);
        glow!.SceneObject.SetActive(on);
        glow.Color = Color.White.WithAlpha(0.5f);
        if (on)
            glow.TweenFade(1, 1).SetLoops(-1, LoopType.Yoyo);
    }

    /// <summary>Shows at once how the match has ended.</summary>
    public void SetResult(bool winnerIsUp) => Animate(GraphFillAnimation.Fast, winnerIsUp);

    /// <summary>The winner goes on to the next box; the other team darkens.</summary>
    public void Animate(GraphFillAnimation animationType, bool winnerIsUp, Action? arrived = null)
    {
        if (next is null)
            return;
        var (winner, loser) = winnerIsUp ? (upPic, downPic) : (downPic, upPic);
        var (sprite, id, isUser) = (winner.picture.Sprite, winnerIsUp ? spriteIndex1 : spriteIndex2, winnerIsUp ? hasUserUp : hasUserDown);
        winner.GoOn();
        if (animationType == GraphFillAnimation.Fast)
        {
            loser.Lose(0.01f);
            animator!.TurnOn();
            Arrive(withAnimation: false);
            return;
        }

        loser.Lose(DarkenTime);
        runner.Show(sprite, isUser);
        runner.SceneObject.SetActive(true);
        runner.Transform.LocalScale = new Vector3(BracketLayout.Scale(teams, phase, ScreenShape.IsLandscape));
        animator!.Run(runner, PlaceOf(winner), next.PlaceOf(GroupIsUpNext ? next.upPic : next.downPic), () =>
        {
            runner.SceneObject.SetActive(false);
            Arrive(withAnimation: true);
            arrived?.Invoke();
        });

        void Arrive(bool withAnimation)
        {
            if (GroupIsUpNext)
                next.SetPicUp(sprite, id, isUser, withAnimation);
            else
                next.SetPicDown(sprite, id, isUser, withAnimation);
            if (HasUser)
                Glow(false);
        }
    }

    public override void FindPlace()
    {
        var isWide = ScreenShape.IsLandscape;
        RectTransform.AnchorMin = RectTransform.AnchorMax = new Vector2(0.5f);
        RectTransform.AnchoredPosition = BracketLayout.Box(teams, phase, index, isWide);
        RectTransform.LocalScale = new Vector3(BracketLayout.Scale(teams, phase, isWide));
    }

    Vector2 PlaceOf(TeamEmblem slot) => RectTransform.AnchoredPosition + slot.RectTransform.AnchoredPosition * RectTransform.LocalScale.X;

    void Fill(TeamEmblem slot, Sprite? sprite, bool isUser, bool withAnimation)
    {
        slot.Show(sprite, isUser);
        if (withAnimation)
            slot.Land();
        Glow(HasUser);
    }
}
