using ZivazoV2.UI;

namespace ZivazoV2;

// The panels that open over the table, each a component of its own.
public sealed partial class Marshall
{
    /// <summary>In real seconds. Double clicks are over by then, and whoever holds a key has seen the question.</summary>
    const double TimeToRead = 1.5;

    BiddingPanel bidding = null!;
    DeclarationPanel declarations = null!;
    EndOfDealPanel dealEnd = null!;
    NewEndMatchPanelManager matchEnd = null!;
    ChatPanelManager chat = null!;
    PausePanel pause = null!;
    AutoPlayControl autoPlay = null!;
    OtherProfilePanelManager profiles = null!;
    InactivePanel inactive = null!;
    ConnectionPanel connection = null!;
    Popup? quitQuestion;

    /// <summary>Runs while nobody can have read the question.</summary>
    Tween? reading;

    /// <summary>The menu, or the question whether to close the game.</summary>
    public bool IsMenuOpen => pause.IsOpen || IsAskingToQuit;

    bool IsAskingToQuit => quitQuestion.OrNull() is { IsOpen: true };

    void CreatePanels()
    {
        bidding = Panel<BiddingPanel>();
        declarations = Panel<DeclarationPanel>();
        dealEnd = Panel<EndOfDealPanel>();
        matchEnd = Panel<NewEndMatchPanelManager>();
        chat = Panel<ChatPanelManager>();
        autoPlay = Panel<AutoPlayControl>();
        pause = Panel<PausePanel>();
        pause.AutoPlay = autoPlay;
        profiles = Panel<OtherProfilePanelManager>();
        inactive = Panel<InactivePanel>();
        dealEnd.Pressed += inactive.ComeBack;
        connection = Panel<ConnectionPanel>();
    }

    /// <summary>Escape closes what is open, or opens the menu.</summary>
    void GoBack()
    {
        if (Popup.IsAnyOpen)
            return;
        if (chat.IsOpen)
            chat.Close();
        else
            pause.Open();
    }

    /// <summary>Whoever asks again while the question stands means it, once it could be read.</summary>
    bool AskBeforeQuitting()
    {
        // The lesson has no stake, and begins again at the next start.
        if (isMatchOver || guide is Lesson)
            return false;
        if (quitQuestion.OrNull() is { IsLast: true })
            return reading is { IsActive: true };
        // A deal's panel may have opened over it before it could be read.
        quitQuestion.OrNull()?.Close();
        // A live match goes on, and keeps the seat for a while.
        var text = GameLoop.Instance.OrNull() is { IsLive: true } ? "close_game_text" : "close_game_text_computers";
        quitQuestion = GiveUpQuestion.Open(table.Popups, "close_game_title", text, "close_game_yes", Application.Quit);
        reading = new Sequence().AppendInterval(TimeToRead).SetUpdate(unscaled: true);
        return true;
    }

    T Panel<T>() where T : TablePanel, new() => SceneObject.AddComponent<T>(panel => (panel.Table, panel.Balloons) = (table, balloons));

    /// <summary>The computer plays the local player's turns.</summary>
    bool IsPlayedFor => autoPlay.State == AutoPlayState.Enabled;

    void CallPlayer()
    {
        askedAt = Time.Now;
        // In the lesson the host speaks at every turn, with a sound of his own.
        if (!IsPlayedFor && !queue.IsHurried && guide is not Lesson)
            Play(SoundId.yourTurn);
    }

    /// <summary>A table that hurries may do the same several times at once.</summary>
    static void Play(SoundId sound) => FXController.Instance?.PlaySoundSparingly(sound);

    static void PlayMelody(SoundId sound) => FXController.Instance?.PlayMelody(sound);
}
