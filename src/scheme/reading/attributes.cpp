/*
 * Finds the element that a description's path names, and has the reader refuse the parent if there
 * is none.
 */
#include "scheme/reading/attributes.h"

namespace VoScheme {

pugi::xml_node Element(const VoXMLReader& reader, pugi::xml_node parent, const char* path) {
    const pugi::xml_node element = *path ? parent.first_element_by_path(path) : parent;
    if (!element) reader.Refuse(parent, nullptr, Format("an element \"{0}\"", path), "");
    return element;
}

}  // namespace VoScheme
