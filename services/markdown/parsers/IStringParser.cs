namespace Ostrel.Markdown;

/// <summary>Changes a text, whatever block it stands in.</summary>
internal interface IStringParser
{
    string Parse(string text);
}
