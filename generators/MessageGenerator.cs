using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Generators;

/// <summary>
/// Turns messages/schemas/**/*.schema into the message classes, one source for each schema file, and the list of their
/// names for the factory. Start here when a message needs a new shape; start in the schema when it needs a new field.
/// </summary>
[Generator]
public sealed class MessageGenerator : IIncrementalGenerator
{
    private static readonly DiagnosticDescriptor BadLine = new(
        "MSG001", "Schema line not understood", "{0}", "Messages", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var schemas = context.AdditionalTextsProvider
            .Where(file => file.Path.EndsWith(".schema", System.StringComparison.Ordinal))
            .Select((file, cancel) => Schema.Parse(file.Path, file.GetText(cancel)!));

        context.RegisterSourceOutput(schemas, (output, schema) =>
        {
            foreach (var problem in schema.Problems)
                output.ReportDiagnostic(Diagnostic.Create(BadLine, problem.Location, problem.Text));
            output.AddSource(schema.SourceName, MessageWriter.Classes(schema));
        });
        context.RegisterSourceOutput(schemas.Collect(), (output, all) =>
        {
            var messages = all.SelectMany(schema => schema.Messages).ToList();
            if (messages.Count == 0)
                return;
            foreach (var problem in ProblemsBetween(messages))
                output.ReportDiagnostic(Diagnostic.Create(BadLine, problem.Location, problem.Text));
            output.AddSource("ProtoNames.g.cs", MessageWriter.Names(messages.Select(message => message.ClassName)));
        });
    }

    /// <summary>
    /// Classes that there are twice, fields whose record does not exist, and records that hold themselves, directly or through others. The
    /// last could not be created, and a hostile body could nest them until the stack is full.
    /// </summary>
    private static IEnumerable<(Location Location, string Text)> ProblemsBetween(List<Schema.Message> messages)
    {
        foreach (var message in messages.GroupBy(message => message.ClassName).Where(same => same.Count() > 1).SelectMany(same => same))
            yield return (message.Location, $"there is more than one {message.ClassName}");

        var names = new HashSet<string>(messages.Select(message => message.ClassName));
        foreach (var field in messages.SelectMany(message => message.Fields).Where(field => field.IsRecord && !names.Contains(field.Type)))
            yield return (field.Location, $"\"{field.Type}\" is neither a type nor a record");

        // Whoever holds only finished records is finished; a circle never is.
        var open = messages.ToList();
        while (open.RemoveAll(message => !message.Fields.Any(field => names.Contains(field.Type))) > 0)
            names = new HashSet<string>(open.Select(message => message.ClassName));
        foreach (var message in open)
            yield return (message.Fields.First(field => names.Contains(field.Type)).Location, $"{message.ClassName} holds a circle of records");
    }
}

internal sealed class Schema
{
    public string SourceName { get; private set; } = "";
    public List<Message> Messages { get; } = [];
    public List<(Location Location, string Text)> Problems { get; } = [];

    public sealed class Message
    {
        public string ClassName = "";

        /// <summary>What its line says after a "#"; it becomes the summary of the class.</summary>
        public string About = "";
        public string? Reply;
        public Location Location = Location.None;
        public List<Field> Fields { get; } = [];
    }

    public sealed class Field
    {
        public string Name = "";
        public string Type = "";
        public bool IsList;
        public Location Location = Location.None;
        public bool IsRecord => !MessageWriter.Kinds.ContainsKey(Type);
    }

    public static Schema Parse(string path, SourceText text)
    {
        var folder = Path.GetFileName(Path.GetDirectoryName(path));
        var schema = new Schema { SourceName = $"{folder}.{Path.GetFileNameWithoutExtension(path)}.g.cs" };
        foreach (var line in text.Lines)
        {
            var parts = line.ToString().Split(new[] { '#' }, 2);
            var words = parts[0].Split(new[] { ' ' }, System.StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0)
                continue;
            // A field may be called "record", so only the indent tells fields from classes.
            var isField = char.IsWhiteSpace(text[line.Start]);
            var location = Location.Create(path, line.Span, text.Lines.GetLinePositionSpan(line.Span));
            if (!isField && words[0] == "message" && words.Length is 2 or 4 && (words.Length == 2 || words[2] == "->"))
            {
                schema.Messages.Add(new Message
                {
                    ClassName = "Proto" + words[1],
                    About = parts.Length == 2 ? parts[1].Trim() : "",
                    Reply = words.Length == 4 ? "Proto" + words[3] : null,
                    Location = location,
                });
            }
            else if (!isField && words[0] == "record" && words.Length == 2)
            {
                schema.Messages.Add(new Message { ClassName = words[1], Location = location });
            }
            else if (isField && schema.Messages.Count > 0 && (words.Length == 2 || (words.Length == 3 && words[1] == "list")))
            {
                schema.Messages[schema.Messages.Count - 1].Fields.Add(
                    new Field { Name = words[0], Type = words[words.Length - 1], IsList = words.Length == 3, Location = location });
            }
            else
            {
                schema.Problems.Add((location, $"\"{line}\" is neither a message, a record nor a field"));
            }
        }
        return schema;
    }
}
