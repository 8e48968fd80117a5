using Harbinet.Engine;
using Zivazo;

namespace Harbinet.FTUE;

public enum Character
{
    Odeline = 0,
    Fernand = 1,
}

/// <summary>Who says what once a step is done.</summary>
public sealed record FTUEKeyElementAssociation(string sceneKey, string phraseDialogueKey, Character character);

/// <summary>The guide of the missions screen, who picks a line by how far the player has come.</summary>
public sealed class FTUEPrizeUIManager : Component
{
    public TextLabel dialogue = null!, characterNameText = null!;
    public SceneObject odeline = null!, fernand = null!;

    /// <summary>In the order of the steps.</summary>
    public FTUEKeyElementAssociation[] keyAssociation =
    [
        new(FirstStepIds.ShowHome, "ftue_guide_after_home", Character.Odeline),
        new(FirstStepIds.PlayMatch, "ftue_guide_after_match", Character.Odeline),
        new(FirstStepIds.ShowStore, "ftue_guide_after_store", Character.Fernand),
        new(FirstStepIds.ShowMetagame, "ftue_guide_after_fun", Character.Odeline),
        new(FirstStepIds.PlayMetagame, "ftue_guide_after_mini_game", Character.Fernand),
    ];

    protected override void OnEnable()
    {
        var line = keyAssociation.Where((_, i) => IsDone(i) && (i + 1 == keyAssociation.Length || !IsDone(i + 1))).FirstOrDefault(keyAssociation[0]);
        (dialogue.Text, characterNameText.Text) = (line.phraseDialogueKey.GetLocalization(), line.character.ToString());
        odeline.SetActive(line.character == Character.Odeline);
        fernand.SetActive(line.character == Character.Fernand);
    }

    bool IsDone(int entry) =>
        ServiceLocator.ftueManager?.GetProgressElementState(keyAssociation[entry].sceneKey) == ProgressionElement.ElementState.Completed;
}
