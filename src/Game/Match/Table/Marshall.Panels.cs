using Zivazo;
using Harbinet.Engine;

namespace ZivazoV2;

// The panels that open over the table, each a component of its own.
public sealed partial class Marshall
{
    BiddingPanel bidding = null!;
    DeclarationPanel declarations = null!;
    EndOfDealPanel dealEnd = null!;
    NewEndMatchPanelManager matchEnd = null!;
    ChatPanelManager chat = null!;
    PausePanel pause = null!;
    OtherProfilePanelManager profiles = null!;
    InactivePanel inactive = null!;
    ConnectionPanel connection = null!;

    void CreatePanels()
    {
        bidding = Panel<BiddingPanel>();
        declarations = Panel<DeclarationPanel>();
        dealEnd = Panel<EndOfDealPanel>();
        matchEnd = Panel<NewEndMatchPanelManager>();
        chat = Panel<ChatPanelManager>();
        pause = Panel<PausePanel>();
        profiles = Panel<OtherProfilePanelManager>();
        inactive = Panel<InactivePanel>();
        connection = Panel<ConnectionPanel>();
    }

    T Panel<T>() where T : TablePanel, new() => SceneObject.AddComponent<T>(panel => (panel.Table, panel.Balloons) = (table, balloons));

    static void Play(SoundId sound) => FXController.Instance?.PlaySound(sound);
}
