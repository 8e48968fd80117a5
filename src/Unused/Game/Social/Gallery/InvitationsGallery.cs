using Harbinet.Players;

namespace Harbinet.Social.Gallery;

/// <summary>
/// The older invitations: to a free match, as partner or as opponent. Opened in the running game they work: while this is
/// open, what comes in shows in the older form too.
/// </summary>
[Scene("Gallery.Invitations")]
sealed class InvitationsGallery : ScreenScene
{
    protected override Element Content() => Area(
        Backdrop("table/room"),
        PaperPanel(
            Text("Older invitations", Theme.TitleText, weight: FontWeight.ExtraBold).Top(60, 40),
            Column(Theme.ButtonGap).Fill(50, 50, 50, 130).Named("friends").With<Friends>())
            .Either(static it => it.Size(920, 1000), static it => it.Size(920, 660)));

    sealed class Friends : Component
    {
        const int Most = 4;

        protected override void OnStart()
        {
            if (ServiceLocator.HasInstance)
                ShowFriends().Forget();
        }

        protected override void OnEnable()
        {
            if (!ServiceLocator.HasInstance)
                return;
            ServiceLocator.DuelsRequestReceivedController.Enabled = false;
            ServiceLocator.FriendChallengeController.onChallengeReceived.AddListener(ShowReceived);
        }

        protected override void OnDisable()
        {
            if (!ServiceLocator.HasInstance)
                return;
            ServiceLocator.DuelsRequestReceivedController.Enabled = true;
            ServiceLocator.FriendChallengeController.onChallengeReceived.RemoveListener(ShowReceived);
        }

        async Task ShowFriends()
        {
            if (ServiceLocator.UserManager is not { } users)
                return;
            var friends = await users.GetFriends(forceReload: true) ?? [];
            if (friends.Count == 0)
                Transform.Build(Text("You have no friends yet.", 36, Theme.Muted));
            foreach (var friend in friends.Take(Most))
                Transform.Build(
                    Text(friend.NameInText, 36, weight: FontWeight.ExtraBold).Layout(height: 50),
                    Area(WideRow(Theme.ButtonGap,
                        TealButton("Partner", () => Invite(friend, against: false)).Named("partner"),
                        CoralButton("Opponent", () => Invite(friend, against: true)).Named("opponent"))).Layout(height: 110));
        }

        static void Invite(RuzuraDeze friend, bool against) => ServiceLocator.NavigationSystem.NavigateImmediate(
            InviteToPlaySceneController.SceneName,
            new PlayWithFriendSceneContext { user = friend, against = against, matchType = MatchType.DUEL });

        static void ShowReceived(ChallengeReceivedData received)
        {
            var teams = received.challengeData.CustomData.GetValueOrDefault("teamPreferences") as IReadOnlyDictionary<string, object?>;
            ServiceLocator.NavigationSystem.EnqueueNavigation(InviteToPlayReceivedController.SceneName, new PlayWithFriendSceneContext
            {
                user = received.challengerProfile, challengeData = received.challengeData,
                matchType = received.MatchType, eventId = received.eventId,
                against = teams is not null && !Equals(
                    teams.GetValueOrDefault(ServiceLocator.UserId ?? ""), teams.GetValueOrDefault(received.challengerProfile.UserId)),
            });
        }
    }
}
