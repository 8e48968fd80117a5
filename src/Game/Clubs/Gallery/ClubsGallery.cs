using Harbinet.Social;

namespace Harbinet.Club.Gallery;

/// <summary>Parts of clubs that other features will show, and one crest in each league.</summary>
[Scene("Gallery.Clubs")]
sealed class ClubsGallery : ScreenScene
{
    protected override Element Content() => Area(
        Backdrop("table/room"),
        PaperPanel(
            Driven<SuggestedClubFiller>(static clubs => Area(
                clubs.RowList((typeof(HeaderData), HeaderViewCell.Build()), (typeof(ClubData), ClubViewCell.Build())).Fill(bottom: 130),
                TealButton("Suggest clubs", () => clubs.GetClubs().Forget()).Named("suggest").Bottom(110))).Fill(44, 44, 44, 60))
            .Size(920, 640).In(new(0.5f, 0.5f, 0, 440), new(0.5f, 0.5f, -475)),
        PaperPanel(
            Text("", 40, weight: FontWeight.ExtraBold).Top(60, 44).Do(static line =>
            {
                var label = line.GetComponent<TextLabel>()!;
                line.AddComponent<UserInClubEvents>(events =>
                {
                    events.userInClub.AddListener(() => label.Text = "In a club");
                    events.userNotInClub.AddListener(() => label.Text = "In no club");
                });
            }),
            Area([.. Enumerable.Range(0, 5).Select(static league => ClubIconFiller.Build(160).At(new Vector2(0.5f), (league - 2) * 170, 60)
                .Do(built => built.GetComponent<ClubIconFiller>()!.FillClub(league, league * 2, league * 5, league, league * 3)))]),
            Picture("clubs/star-badge").Size(140, 140).At(new Vector2(0.5f, 0), 0, 120).Containing(
                Text("", 54, Theme.OnSun, FontWeight.ExtraBold).Fill(10, 0, 10, 10).With<UpgradeStarNumber>()
                    .Do(static built => built.GetComponent<UpgradeStarNumber>()!.text = built.GetComponent<TextLabel>()!)))
            .Size(920, 560).In(new(0.5f, 0.5f, 0, -260), new(0.5f, 0.5f, 475)));
}
