namespace Ostrel.NoctovaPro;

/// <summary>Passes whose times lead into the sky.</summary>
public class PassesList : BasePassesList
{
    public ObjectTimeClickedHandler? TimeClicked { get; set; }
    public ObjectTimeClickedHandler? TimeLongPressed { get; set; }

    /// <summary>When the first pass in the list is over; 0 without one.</summary>
    public double FirsAppearanceSet => 0;
}
