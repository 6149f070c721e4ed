#include "engine/sound/MusicTheme.h"

#include <charconv>
#include <cmath>

#include "engine/Content.h"
#include "engine/sound/SampleStore.h"

DESCRIBE(MusicLine, void, instrument, level, lastLevel, volume, pan, room, release, octave, isFree,
         bars)
DESCRIBE(MusicTheme, void, like, swap, tempo, beats, swing, key, scale, parts, order, lines)

static std::vector<std::string> Split(const std::string& text, char separator) {
    std::vector<std::string> pieces{""};
    for (char letter : text)
        if (letter == separator)
            pieces.emplace_back();
        else
            pieces.back() += letter;
    if (separator == ' ') std::erase(pieces, "");
    return pieces;
}

void ScoreWriter::Read(const std::string& name, int depth) {
    const Json* json = Content::FindFile("music", name) ? Content::Read("music", name) : nullptr;
    if (!json) return reader.Fail(name + ".json cannot be read");
    const std::string& like = (*json)["like"].Text();
    if (depth > 5) return reader.Fail(name + " is based on itself");
    if (!like.empty()) Read(like, depth + 1);
    reader.key = name;
    ReadField(theme, *json, reader);
    for (MusicLine& line : theme.lines)
        if (auto other = theme.swap.find(line.instrument); other != theme.swap.end())
            line.instrument = other->second;
    theme.swap.clear();
}

ScoreWriter::ScoreWriter(const std::string& name) {
    score = std::make_shared<MusicScore>();
    score->name = name;
    Read(name);
    bool isPlayable = theme.tempo > 0 && theme.beats > 0 && !theme.scale.empty();
    reader.Check(isPlayable, name + " needs a tempo, beats and a scale");
    if (!isPlayable) theme = {};
    score->bar = uint32_t(60 / theme.tempo * float(theme.beats) * SampleRate);

    for (const MusicLine& line : theme.lines) {
        reader.Check(SoundItems::Find(line.instrument) != nullptr,
                     Text(name, ": there is no sound ", line.instrument));
        MusicTrack track{line.level, line.lastLevel, 1, 1, line.room, line.release};
        track.left = std::min(1 - line.pan, 1.0f);
        track.right = std::min(1 + line.pan, 1.0f);
        score->tracks.push_back(track);
    }
    for (const std::string& part : Split(theme.order, ' ')) {
        std::vector<std::string> chords = Split(theme.parts[part], ' ');
        reader.Check(!chords.empty(), Text(name, " has no part ", part));
        for (size_t i = 0; i < chords.size(); ++i) {
            for (const MusicLine& line : theme.lines) {
                auto entry = line.bars.find(part);
                if (entry == line.bars.end()) continue;
                std::vector<std::string> bars = Split(entry->second, '|');
                WriteBar(bars[i % bars.size()], line, std::atoi(chords[i].c_str()), score->length);
            }
            score->length += score->bar;
        }
    }
    std::ranges::stable_sort(score->notes, {}, &MusicNote::start);
}

void ScoreWriter::WriteBar(const std::string& text, const MusicLine& line, int chord,
                           uint32_t start) {
    std::vector<std::string> steps = Split(text, ' ');
    for (size_t i = 0; i < steps.size();) {
        size_t end = i + 1;
        while (end < steps.size() && steps[end] == "~") ++end;
        uint32_t from = Swing(uint32_t(score->bar * i / steps.size()));
        uint32_t to = Swing(uint32_t(score->bar * end / steps.size()));
        if (steps[i] != "." && steps[i] != "~")
            WriteStep(steps[i], line, chord, start + from, to - from);
        i = end;
    }
}

uint32_t ScoreWriter::Swing(uint32_t time) const {
    uint32_t beat = score->bar / uint32_t(theme.beats);
    float part = float(time % beat) / float(beat), middle = 0.5f + theme.swing / 2;
    float moved = part < 0.5f ? part * middle / 0.5f : middle + (part - 0.5f) * (1 - middle) / 0.5f;
    return time - time % beat + uint32_t(moved * float(beat));
}

void ScoreWriter::WriteStep(std::string_view step, const MusicLine& line, int chord, uint32_t start,
                            uint32_t length) {
    MusicNote entry;
    entry.start = start;
    entry.length = length;
    entry.track = uint32_t(&line - theme.lines.data());
    constexpr float MusicGain = 1.6f;  // makes the music as loud as the sounds played over it
    entry.strength = MusicGain * std::pow(10.0f, line.volume / 20);
    for (const std::string& note : Split(std::string(step), '+'))
        WriteNote(note, line, chord, entry);
}

void ScoreWriter::WriteNote(std::string_view note, const MusicLine& line, int chord,
                            MusicNote entry) {
    int step = 0, pitch = 0;
    if (std::string_view("xXo").find(note[0]) != std::string_view::npos) {
        entry.strength *= note[0] == 'x' ? 0.75f : note[0] == 'X' ? 1.0f : 0.4f;
        note.remove_prefix(1);
    } else {
        reader.Check(std::isdigit(note[0]),
                     Text(score->name, ": ", line.instrument, " cannot play \"", note, '"'));
        auto read = std::from_chars(note.data(), note.data() + note.size(), step);
        note.remove_prefix(size_t(read.ptr - note.data()));
        int size = int(theme.scale.size());
        int degree = step - 1 + (line.isFree ? 0 : chord - 1) + 70 * size;
        pitch = theme.key + 12 * (line.octave + degree / size - 70) +
                theme.scale[size_t(degree % size)];
    }
    for (char mark : note) {
        if (mark == ',')
            pitch -= 12;
        else if (mark == '#')
            pitch += 1;
        else if (mark == '!')
            entry.strength *= 1.35f;
        else if (mark == '?')
            entry.chance = 0.5f;
        else
            reader.Fail(Text(score->name, ": ", line.instrument, " cannot play ", mark));
    }
    // One sound serves four neighbouring notes: slightly faster or slower, it still sounds natural.
    Tone tone{line.instrument, pitch ? (pitch + 2) / 4 * 4 : 0};
    auto known = std::ranges::find(tones, tone);
    entry.sound = uint32_t(known - tones.begin());
    entry.speed = pitch ? std::pow(2.0f, float(pitch - tone.pitch) / 12) : 1;
    if (known == tones.end()) tones.push_back(tone);
    score->notes.push_back(entry);
}

bool ScoreWriter::Continue() {
    if (score->sounds.size() == tones.size()) return true;
    const Tone& tone = tones[score->sounds.size()];
    std::shared_ptr<const SoundItem> item = SoundItems::Find(tone.instrument);
    float pitch = tone.pitch ? std::pow(2.0f, float(tone.pitch - 69) / 12) : 1;
    score->sounds.push_back(item ? SampleStore::Get(*item, 0, pitch)
                                 : std::make_shared<const Samples>(2));
    return score->sounds.size() == tones.size();
}

static void CheckMusic(ContentReport& report) {
    for (const std::string& name : Content::Names("music")) {
        ScoreWriter writer(name);
        for (const std::string& error : writer.Errors()) report.Fail(error);
    }
}

static const bool isMusicChecked = Content::AddCheck(CheckMusic);
