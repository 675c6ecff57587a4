namespace Ostrel.Service;

/// <summary>A row of the questions and answers. A question's row has no answer and leads to the row that has both.</summary>
public sealed record FAQRow(string Name, string Question, string Answer, int TargetRow);
