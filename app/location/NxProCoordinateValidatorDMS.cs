namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>Marks an angle that is still missing by frames round its fields, and only a wrong one by colour.</summary>
public sealed class NxProCoordinateValidatorDMS : CoordinateValidatorDMS
{
    protected override void ValidAndEmptyCheck()
    {
        var (isEmpty, isWrong) = (IsEmpty, !IsValid);
        foreach (var part in Fields)
        {
            if (isWrong && !isEmpty)
                Colorize(part, isValid: false, isEmpty: false);
            part.EdgingField?.SetActive(isEmpty);
        }
    }
}
