using Harbinet.Club;

namespace Harbinet.Events;

public sealed partial class RaceClubRowViewCell
{
    const float LabelWidth = 220;

    static readonly AnimatorController Runner = new AnimatorController()
        .State("IDLE", new AnimationClip("IDLE").Call(0, static it => it.GetComponent<Image>()!.Sprite = Sprites.Get("race/horse-idle")))
        .State("RUN", new AnimationClip("RUN") { Loop = true }
            .Call(0, static it => it.GetComponent<Image>()!.Sprite = Sprites.Get("race/horse-run-1"))
            .Call(0.14f, static it => it.GetComponent<Image>()!.Sprite = Sprites.Get("race/horse-run-2"))
            .Call(0.28f, static _ => { }))
        .Go(null, "RUN", on: "skiing").Go(null, "IDLE", on: "idle");

    public static Element Build() => Driven<RaceClubRowViewCell>(static row => Area(
        Picture("ui/well").Fill().Out<Image>(image => row.outline = image),
        Around("ui/glow-key", 0.8f).Hidden().Do(built => row.glow = built),
        Picture("ui/pill-sun").Size(76, 64).At(new Vector2(0, 0.5f), 56).Out<Image>(image => row.rankContainer = image).Containing(
            Text("", 36, Theme.OnSun, FontWeight.ExtraBold).Out<TextLabel>(text => row.rank = text)),
        ClubIconFiller.Build(100, isCalm: true).At(new Vector2(0, 0.5f), 154).Out<ClubIconFiller>(crest => row.clubIconFiller = crest),
        Icon("clubs/crest-none", 100).At(new Vector2(0, 0.5f), 154).Do(built => row.noClubIcon = built),
        Icon("glyphs/play", 34, Theme.Coral).At(new Vector2(0, 0.5f), 8).Hidden().Do(built => row.mySelfPointer = built),
        Window(
            Picture("race/lane-far").Fill(bottom: 70).Out<Image>(image => row.landscapeBack = image),
            Picture("race/lane-near").Bottom(74).Out<Image>(image => row.landscapeFront = image),
            Fill(Color.White.WithAlpha(0.25f)).Do(built => row.whiteLayer = built),
            Area(Area(
                    Icon("race/horse-idle", 120).At(Vector2.Zero).With<Animator>(static it => it.Controller = Runner)
                        .Out<Animator>(it => row.reindeerAnimator = it),
                    Baloon(-110, (built, image, text) => (row.sxBaloonGo, row.sxBaloon, row.pointsSx) = (built, image, text)),
                    Baloon(110, (built, image, text) => (row.dxBaloonGo, row.dxBaloon, row.pointsDx) = (built, image, text)))
                .Size(0, 0).At(Vector2.Zero, 0, 14).Do(built => row.renna = built.RectTransform!))
                .Fill(60, 0, 60).Do(built => row.pista = built.RectTransform!)
        ).Fill(LabelWidth, 8, 8, 8))).Pressable<RaceClubRowViewCell>(static row => row.OnClick()).AsGround();

    static Element Baloon(float aside, Action<SceneObject, Image, TextLabel> take) => Picture("ui/balloon")
        .Size(100, 62).At(Vector2.Zero, aside, 84).Hidden().Containing(Text("", 30, weight: FontWeight.ExtraBold))
        .Do(built => take(built, built.GetComponent<Image>()!, built.GetComponentInChildren<TextLabel>(includeInactive: true)!));
}
