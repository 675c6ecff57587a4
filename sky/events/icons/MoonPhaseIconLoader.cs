namespace Ostrel.Sky;

/// <summary>Icon templates of the Moon's phases.</summary>
public sealed class MoonPhaseIconLoader
{
    private const float Size = 22;

    private readonly Dictionary<MoonPhase, Template> _templates = [];

    public Template? PhaseIconTemplate(MoonPhase key)
    {
        if (!_templates.TryGetValue(key, out var template) && TypeIcons.MoonPhases.TryGetValue(key, out var icon))
            _templates[key] = template = TypeIconLoader.TemplateOf(icon, Size);
        return template;
    }
}
