namespace Harbinet.FTUE;

public enum Character
{
    Odeline = 0,
    Fernand = 1,
}

/// <summary>Who says what once a step is done.</summary>
/// <param name="animation">What Odeline does meanwhile: the end of her picture's name. Fernand knows one pose.</param>
public sealed record FTUEKeyElementAssociation(
    string sceneKey, string phraseDialogueKey, string titleKey, string animation, Character character);

/// <summary>The guide of the missions screen, who picks a line by how far the player has come.</summary>
public sealed class FTUEPrizeUIManager : Component
{
    public TextLabel dialogue = null!, characterNameText = null!, title = null!;
    public SceneObject odeline = null!, fernand = null!;

    /// <summary>In the order of the steps.</summary>
    public FTUEKeyElementAssociation[] keyAssociation =
    [
        new(FirstStepIds.ShowHome, "ftue_guide_after_home", "ftue_guide_title_match", "pointing", Character.Odeline),
        new(FirstStepIds.PlayMatch, "ftue_guide_after_match", "ftue_guide_title_store", "cheering", Character.Odeline),
        new(FirstStepIds.ShowStore, "ftue_guide_after_store", "ftue_guide_title_castle", "", Character.Fernand),
        new(FirstStepIds.ShowMetagame, "ftue_guide_after_fun", "ftue_guide_title_mini_game", "pointing", Character.Odeline),
        new(FirstStepIds.PlayMetagame, "ftue_guide_after_mini_game", "ftue_guide_title_prize", "", Character.Fernand),
    ];

    protected override void OnEnable()
    {
        var line = keyAssociation.Where((_, i) => IsDone(i) && (i + 1 == keyAssociation.Length || !IsDone(i + 1)))
            .FirstOrDefault(keyAssociation[0]);
        (dialogue.Text, characterNameText.Text) = (line.phraseDialogueKey.GetLocalization(), line.character.ToString());
        odeline.SetActive(line.character == Character.Odeline);
        fernand.SetActive(line.character == Character.Fernand);
        title.Text = line.titleKey.GetLocalization();
        if (line.animation == "")
            return;
        odeline.GetComponent<Image>()!.Sprite = Sprites.Get($"hosts/odeline-{line.animation}");
        Tweens.Kill(odeline.Transform, complete: true);
        odeline.Transform.TweenPunchPosition(new Vector3(0, 26, 0), 0.7, vibrations: 3, elasticity: 0);
    }

    bool IsDone(int entry) =>
        ServiceLocator.ftueManager?.GetProgressElementState(keyAssociation[entry].sceneKey) == ProgressionElement.ElementState.Completed;
}
