namespace Harbinet.Social
{
    public static class SocialServices
    {
        /// <summary>All listen for a login, so they must be there before the first.</summary>
        public static object[] Providers() =>
        [
            new Sorvel.Friends.Engine.SorvelFriendsServiceProvider(), new Sorvel.Chat.Engine.SorvelChatServiceProvider(),
            new Sorvel.Clubs.SorvelClubsServiceProvider(), new Sorvel.Donations.SorvelDonationsServiceProvider()
        ];
    }
}

namespace Harbinet.Sorvel.Chat.Engine
{
    public sealed class SorvelChatServiceProvider : LazyScriptableService<ISorvelChat>
    {
        public override void TearDown()
        {
            (instance as ChatService)?.TearDown();
            base.TearDown();
        }

        protected override ISorvelChat CreateInstance() => new ChatService(Services.Get<ISorvelClient>());
    }
}

namespace Harbinet.Sorvel.Friends.Engine
{
    public sealed class SorvelFriendsServiceProvider : LazyScriptableService<ISorvelFriends>
    {
        public override void TearDown()
        {
            (instance as FriendsService)?.TearDown();
            base.TearDown();
        }

        protected override ISorvelFriends CreateInstance() => new FriendsService(Services.Get<ISorvelClient>());
    }
}

namespace Harbinet.Sorvel.Clubs
{
    public sealed class SorvelClubsServiceProvider : LazyScriptableService<ISorvelClubs>
    {
        public override void TearDown()
        {
            (instance as ClubsService)?.TearDown();
            base.TearDown();
        }

        protected override ISorvelClubs CreateInstance() => new ClubsService(Services.Get<ISorvelClient>());
    }
}
