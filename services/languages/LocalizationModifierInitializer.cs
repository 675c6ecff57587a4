namespace Ostrel.Initializer;

/// <summary>Lets corrected texts stand over the shipped ones.</summary>
public sealed class LocalizationModifierInitializer
{
    public LocalizationModifierInitializer() =>
        Localization.LocalizationModifier = new LocalizationModifier($"{Paths.ServerURL}/localizations/{AppIdentifier.ApplicationIdentifier}.zip");
}
