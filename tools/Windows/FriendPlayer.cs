using Harbinet.Engine;
using Harbinet.Social;
using Harbinet.Tools.RandomPlay;
using Zivazo;

namespace Harbinet.Tools;

/// <summary>How two who sit in front of their windows become friends and reach a table together.</summary>
/// <param name="friend">The other's account.</param>
sealed class FriendPlayer(string friend)
{
    static string Scene => SceneManager.ActiveScene.Name;

    public async Task Invite()
    {
        await Befriend();
        ServiceLocator.NavigationSystem.EnqueueNavigation(DuelsSceneController.SceneName);
        await Frames.Until(static () => Scene == DuelsInfoPopupSceneController.SceneName);
        await Frames.RealDelay(1);
        ServiceLocator.NavigationSystem.NavigateBackImmediate();
        await Click("invite");
        await Click("send");
    }

    /// <summary>At a lower stake than the one that the other plays for.</summary>
    public async Task Accept()
    {
        await Befriend();
        await Click("lower");
        await Click("accept");
    }

    async Task Befriend()
    {
        await ServiceLocator.Friends.SendFriendRequest(friend);
        while (!(await ServiceLocator.Friends.GetAllFriends(forceReload: true)).friends.Any(it => it.userId == friend))
            await Frames.RealDelay(0.5f);
    }

    /// <summary>With the pointer, as soon as the button lies open.</summary>
    static async Task Click(string name)
    {
        await Frames.Until(() => Button() is not null);
        await Frames.RealDelay(1);
        Button()?.Click();

        Target? Button() => Reach.Pressables().Where(it => IsIn(it.Object.Transform)).Cast<Target?>().FirstOrDefault();

        bool IsIn(Transform? at) => at is not null && (at.Name == name || IsIn(at.Parent));
    }
}
