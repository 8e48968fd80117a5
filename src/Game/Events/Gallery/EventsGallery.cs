using Harbinet.DailyMissionsV2;

namespace Harbinet.Events;

/// <summary>The buttons that new missions and prizes lift out of a dimmed screen.</summary>
[Scene("Gallery.NewMissions")]
sealed class NewMissionsGallery : ScreenScene
{
    protected override Element Content() => parent =>
    {
        var (missions, prize, enhancer) = (new NewDailyMissionPopupEvent(), new NewDailyPrizePopupEvent(), (ObjectEnhancer)null!);
        return Area(
            Backdrop("table/home"),
            Fill(Theme.Scrim.WithAlpha(0.7f)).With<ObjectEnhancer>(it => (enhancer = it).overlay = it.GetComponent<Image>())
                .Do(static shade => shade.GetComponent<Image>()!.Enabled = false),
            Column(40,
                Mission("icons/scroll", "Win a match"),
                Mission("missions/tricks", "Win ten tricks"),
                TealButton("Today’s prize", icon: "icons/gift").Layout(height: 140).With<NewDailyPrizePopupEventListener>(it =>
                    (it.newDailyPrizePopupEvent, it.objectEnhancer, it.button) = (prize, enhancer, it.GetComponent<Button>()!)),
                WideRow(Theme.ButtonGap,
                    SunButton("New missions", missions.RaiseEvent), CreamButton("New prize", prize.RaiseEvent)).Layout(height: 120)
            ).Size(760, 800).At(new Vector2(0.5f)))(parent);

        Element Mission(string icon, string text) =>
            CreamButton(text, icon: icon).Layout(height: 140).With<NewDailyMissionPopupEventListener>(it =>
                (it.newDailyMissionPopupEvent, it.objectEnhancer, it.button) = (missions, enhancer, it.GetComponent<Button>()!));
    };
}
