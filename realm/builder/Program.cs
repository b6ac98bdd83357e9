/*
 * Picks one command by the shape of the argument list and hands the remaining arguments to the
 * class that does the work. The commands share nothing but files on disk: "package" and "check"
 * read the art folder that "art" fills, and "package" also the folders that "map" fills, so those
 * must run first. The exit code tells the caller the outcome: 0 for done, 1 for mistakes found or
 * a caught exception, 2 for arguments that fit no command.
 */
using Builder;

// Turns the sources of the realm into the files that the client reads. The build calls "art", "map", "check" and "package"; the others are for people.
try
{
    switch (args)
    {
        case ["art", var kind, var target]:
            // Deletes the target first, so each kind needs a folder of its own directly below the
            // art folder; Package drops that folder's name from the asset paths.
            ArtFiles.Make(kind, target);
            return 0;
        case ["map", var source, var target]:
            MapFiles.Make(source, target);
            return 0;
        case ["pictures", var source, var files, var target]:
            MapPictures.Take(source, files, target);
            return 0;
        case ["look", var picture, var action, .. var names]:
            ModelPicture.Take(picture, int.Parse(action), names);
            return 0;
        case ["package", var realm, var art, var maps, var target]:
            Package.Make(realm, art, maps, target);
            return 0;
        case ["check", var realm, var art, var client]:
            // ToList runs both lazy checks to their end, so one run reports scripts and tables
            // together.
            var mistakes = ScriptCheck.Errors(realm, client).Concat(TableCheck.Errors(realm, Package.Files(realm, art))).ToList();
            mistakes.ForEach(Console.Error.WriteLine);
            return mistakes.Count == 0 ? 0 : 1;
        case ["names", var sources, var client, var target]:
            File.WriteAllText(target, ScriptNames.All(sources, client));
            return 0;
        // At least one source is needed: "pack a b v" gives first = a, others = [b], version = v.
        case ["pack", var first, .. var others, var version]:
            Pack.MakeVersion([first, .. others], version);
            return 0;
        default:
            Console.Error.WriteLine("""
                builder art <interface|music|models> <target folder>      what the art project makes by code, one kind of it
                builder map <source.lua> <target folder>                  the files of one map
                builder pictures <source.lua> <its files> <target folder> how players see that map
                builder look <picture.png> <action> <model> ...           models side by side, in an action of theirs
                builder package <realm folder> <art> <maps> <target>      everything, as the client finds it beside the program
                builder check <realm folder> <art> <Client.dll>           whether scripts and tables name what there is not
                builder names <all sources> <Client.dll> <target.lua>     all that scripts can call, for their authors' editors
                builder pack <scripts or table> ... <target folder>       a version for those who play already
                """);
            return 2;
    }
}
catch (Exception problem) when (problem is IOException or InvalidDataException or InvalidOperationException or FormatException)
{
    // Those that name a file and line are complete.
    Console.Error.WriteLine(problem.Message.Contains(": error ") ? problem.Message : $"error: {problem.Message}");
    return 1;
}
