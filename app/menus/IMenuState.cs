namespace Ostrel.NoctovaPro;

/// <summary>Remembers how far a menu was scrolled.</summary>
public interface IMenuState
{
    float ScrollPosition { get; set; }
}
